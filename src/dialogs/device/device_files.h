#pragma once

#include "dialogs/device/file_dialog.h"
#include "platform/files.h"
#include "toolkit/controls/text/text_input.h"

namespace sarvik {

class OpenFileDialog : public FileDialog {
 public:
  OpenFileDialog(const std::vector<FileFilter>& filters, Files::OnPicked done);

 private:
  bool canConfirm() const override { return selectedEntry(); }
  void confirm() override;

  Files::OnPicked done_;
};

// It stays open while the file cannot be written; `done` hears of that failure when the user gives up.
class SaveFileDialog : public FileDialog {
 public:
  SaveFileDialog(const QString& proposedName, const QByteArray& bytes, Files::OnSaved done);
  TextInput& nameInput() const { return *name_; }
  void show(bool modal = true) override;
  void close() override;

 private:
  void filePicked(const FolderEntry& file) override { name_->setText(file.name); }
  bool canConfirm() const override;
  void confirm() override;
  void write(const QString& path);

  const QString extension_;
  const QByteArray bytes_;
  Files::OnSaved done_;
  QString failure_;
  Ref<TextInput> name_;
};

// Files by these dialogs.
Files& filesByDialogs();

}  // namespace sarvik
