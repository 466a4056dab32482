#pragma once

#include "dialogs/ords/ord_trees.h"
#include "toolkit/controls/tabs/positioned_tab_navigator.h"
#include "toolkit/controls/text/text_input.h"
#include "toolkit/design/dialog.h"

namespace sarvik {

// Picks a node, a document or files of a host; with a `saveType` it takes a typed path too.
class OrdBrowser : public Dialog {
 public:
  OrdBrowser();
  static OrdBrowser& instance();  // one that callers share
  static bool created();          // that one

  // Set before it is shown.
  QString host;
  std::optional<QStringList> ordRoots, documentRoots;  // of the tabs "Ord" and "Files"
  QString fileFilter = QStringLiteral("*"), documentFilter = QStringLiteral("*"),
          viewFilter = QStringLiteral("");
  QString saveType;           // the extension, with its dot
  bool selectFolder = false;  // an entry with children may be confirmed
  bool allowMultipleSelection = false;
  QString openBtnLabel = QStringLiteral("Open"), saveBtnLabel = QStringLiteral("Save");
  std::function<void(const QString& ord, const QString& displayName)> callBack;  // once for each chosen entry
  // Folders are always listed one level at a time, whatever a caller asks for.
  bool fileRecurse() const { return false; }
  void setFileRecurse(bool) {}
  const QString& defaultOrd() const { return defaultOrd_; }
  void setDefaultOrd(const QString& ord);
  void setTitleMediator(const QString& title);  // only in place of the usual title

  void show(bool modal = true) override;

  PositionedTabNavigator& tabs() const { return *tabs_; }
  SarvikDocumentTree& razorudTree() const { return *nodes_; }
  FileBox& fileTree() const { return *files_; }
  TextInput& path() const { return *path_; }
  Button& btnOK() const { return *ok_; }

 private:
  bool isSaving() const { return !saveType.isEmpty(); }
  void addTab(OrdTree& tree, const QString& label, const QStringList& roots);
  std::vector<Ref<SarvikTreeNode>> selection() const;  // of the tab that is shown
  void selectionChanged();
  void showEntry(const SarvikTreeNode& entry);
  void clearPath();
  void pathTyped();
  void confirm();

  QString defaultOrd_;
  QString displayName_;
  Ref<PositionedTabNavigator> tabs_ = make<PositionedTabNavigator>();
  Ref<SarvikDocumentTree> nodes_ = make<SarvikDocumentTree>();
  Ref<FileBox> files_ = make<FileBox>();
  Ref<TextInput> path_;
  Ref<Button> ok_;
};

}  // namespace sarvik
