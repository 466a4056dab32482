#pragma once

class QDialog;

namespace sarvik {

// Shows one of the desktop's dialogs over the program's window, without blocking. It deletes itself.
void showOverProgram(QDialog* dialog);

}  // namespace sarvik
