#pragma once

#include "platform/folders.h"
#include "toolkit/design/dialog.h"
#include "toolkit/lists/list_view.h"

namespace sarvik {

// The folders of the device, one at a time: a tap opens a folder or picks a file. Above the user's own
// folders and the drives stands the list of these places. It opens where the last one was confirmed.
class FileDialog : public Dialog {
 public:
  void showFolder(const QString& path);  // "" for the places
  const QString& folder() const { return folder_; }
  ListView& list() const { return *list_; }
  Button& upButton() const { return *up_; }

 protected:
  FileDialog(const QString& action, QStringList patterns);
  void finish();  // adds what stands below a subclass's own fields
  void warn(const QString& text);
  void accept();  // closes

  virtual void filePicked(const FolderEntry&) {}
  virtual bool canConfirm() const = 0;
  virtual void confirm() = 0;
  void updateButton();
  const FolderEntry* selectedEntry() const;

 private:
  void addHeading();
  void goUp();
  void rowTapped();

  const QStringList patterns_;
  std::vector<FolderEntry> places_, entries_;
  QString folder_;
  Ref<Button> up_, confirm_;
  Ref<Label> heading_;
  Ref<ListView> list_;
  Ref<Text> warning_;
};

}  // namespace sarvik
