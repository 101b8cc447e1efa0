document.getElementById("root")!.textContent = "Verolind";
