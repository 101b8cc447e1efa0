export interface AuthUser {
  uid: string;
}

/** Knows the account that is signed in on this device. There are no accounts yet. */
export class AuthService {
  currentUser(): AuthUser | null {
    return null;
  }
}
