/*
 * Lets the user pick a file to read or a place to write one, by dialogs on top of FileDialog.
 * Callbacks are tied to their receiver through whileAlive(). Opening closes the dialog and then
 * reports the bytes or the error. Saving reports success after writing; a failed write keeps the
 * dialog open, and its message is handed over on closing.
 */
#include "dialogs/device/device_files.h"

#include <QDir>

#include "connectors/notices.h"
#include "live/contracts/while_alive.h"
#include "toolkit/controls/containers/alert.h"

namespace sarvik {

namespace {

QStringList patternsOf(const std::vector<FileFilter>& filters) {
  QStringList patterns;
  for (const FileFilter& filter : filters)
    for (const QString& pattern : filter.patterns.split(u';', Qt::SkipEmptyParts))
      patterns += pattern.trimmed().replace("*.*", "*");
  return patterns;
}

// With its dot; "" without one.
QString extensionOf(const QString& name) {
  const qsizetype dot = name.lastIndexOf(u'.');
  return dot < 0 ? "" : name.mid(dot);
}

// With " (2)", " (3)" before the extension.
QString freePathBeside(const QString& path, qsizetype extensionLength) {
  QString free = path;
  // Counts up until a name is free: "/d/plan.pdf" with length 4 is tried as "/d/plan (2).pdf",
  // then "/d/plan (3).pdf". With length 0 the number goes to the end.
  for (int count = 2; isNameTaken(free); ++count)
    free = path.chopped(extensionLength) + QStringLiteral(" (%1)").arg(count) + path.right(extensionLength);
  return free;
}

class DialogFiles : public Files {
 public:
  void open(const std::vector<FileFilter>& filters, Object* receiver, OnPicked done) override {
    make<OpenFileDialog>(filters, whileAlive(receiver, std::move(done)))->show();
  }
  void save(const QString& proposedName, const QByteArray& bytes, Object* receiver, OnSaved done) override {
    make<SaveFileDialog>(cleanFileName(proposedName), bytes, whileAlive(receiver, std::move(done)))->show();
  }
};

}  // namespace

Files& filesByDialogs() {
  static DialogFiles files;
  return files;
}

// --- opening ---

OpenFileDialog::OpenFileDialog(const std::vector<FileFilter>& filters, Files::OnPicked done)
    : FileDialog("Open", patternsOf(filters)), done_(std::move(done)) {
  finish();
}

void OpenFileDialog::confirm() {
  // A copy, since showFolder() replaces the list that the pointer leads into. The button's handler
  // has asked canConfirm() before, so there is an entry.
  const FolderEntry entry = *selectedEntry();
  if (entry.kind != FolderEntry::Kind::File) return showFolder(entry.path);
  Files::Picked picked{.name = entry.name, .bytes = {}, .error = {}};
  // A failed read also closes the dialog; the receiver learns of it from `error`.
  picked.error = readWholeFile(entry.path, picked.bytes);
  accept();
  done_(picked);
}

// --- saving ---

SaveFileDialog::SaveFileDialog(const QString& proposedName, const QByteArray& bytes, Files::OnSaved done)
    : FileDialog("Save", {u'*' + extensionOf(proposedName)}),
      extension_(extensionOf(proposedName)),
      bytes_(bytes),
      done_(std::move(done)),
      name_(make<TextInput>()) {
  Design::dressField(*name_);
  name_->setText(proposedName);
  name_->addEventListener("change"_n, Listener(this, [this](Event&) { updateButton(); }));
  addField("Name", name_);
  // Comes last because it reaches canConfirm(), which reads name_.
  finish();
}

void SaveFileDialog::show(bool modal) {
  FileDialog::show(modal);
  name_->setFocus();
  // The proposed name is selected so that typing replaces it.
  name_->selectAll();
}

bool SaveFileDialog::canConfirm() const {
  // The folder is empty while the list of places is shown, and nothing can be saved there.
  return !folder().isEmpty() && !name_->text().trimmed().isEmpty();
}

void SaveFileDialog::confirm() {
  QString name = cleanFileName(name_->text().trimmed());
  // With ".pdf", "plan" becomes "plan.pdf" and "Plan.PDF" stays as it is. An empty extension adds
  // nothing, as every text ends with it.
  if (!name.endsWith(extension_, Qt::CaseInsensitive)) name += extension_;
  const QString path = QDir::cleanPath(folder() + u'/' + name);
  if (!isNameTaken(path)) return write(path);
  // Without a keyboard there is no other way to a second file.
  Alert::show({.text = QStringLiteral("There is a \"%1\" in this folder already.").arg(name),
               .title = "Replace the file?",
               .choices = {{Alert::Answer::No, "Keep both"},
                           {Alert::Answer::Yes, "Replace"},
                           {Alert::Answer::Cancel}},
               .standard = Alert::Answer::No},
              whileAlive(this, [this, path](Alert::Answer answer) {
                if (answer == Alert::Answer::Yes) write(path);
                // The path ends with the extension in some case, so its length is enough to split
                // it off.
                if (answer == Alert::Answer::No) write(freePathBeside(path, extension_.size()));
              }));
}

void SaveFileDialog::write(const QString& path) {
  failure_ = writeWholeFile(path, bytes_);
  // A null text means that the file was written. Otherwise failure_ stays set for close(), and the
  // user can try another name or folder.
  if (!failure_.isNull()) return warn("The file was not saved: " + failure_);
  accept();
  Notices::instance().notify(path, "The file was saved", Notices::Kind::Save);
  done_(QString());
}

void SaveFileDialog::close() {
  const Ref<Dialog> kept = this;
  FileDialog::close();
  // Taking the failure out keeps a second close() from reporting it again. After a successful
  // write it is null, and write() reports instead; cancelling without a failed write reports
  // nothing.
  if (!failure_.isNull()) done_(std::exchange(failure_, {}));
}

}  // namespace sarvik
