/*
 * Shows one folder at a time and lets subclasses decide what a confirmed choice means.
 * showFolder() is the one way to change place: it replaces heading, entries and rows together,
 * then updates the button. A subclass constructor adds its fields and then calls finish(), which
 * opens the first folder. Taps and selection changes lead back to canConfirm() through
 * updateButton().
 */
#include "dialogs/device/file_dialog.h"

#include <QFileInfo>

#include "toolkit/controls/containers/box.h"
#include "toolkit/visibility.h"

namespace sarvik {

namespace {

// Shared by all file dialogs while the program runs, and set by accept(); cancelling leaves it
// alone.
QString& lastFolder() {
  static QString path;
  return path;
}

Ref<ObservableList> rowsOf(const std::vector<FolderEntry>& entries) {
  // The order must match the numbers of FolderEntry::Kind, which serve as index below.
  const Value icons[] = {glyphIcon(Glyph::File), glyphIcon(Glyph::Folder), glyphIcon(Glyph::Server)};
  std::vector<Value> rows;
  for (const FolderEntry& entry : entries)
    rows.emplace_back(Record::of({{"label"_n, entry.name}, {"icon"_n, icons[size_t(entry.kind)]}}));
  return make<ObservableList>(std::move(rows));
}

}  // namespace

FileDialog::FileDialog(const QString& action, QStringList patterns)
    : Dialog(action + " file"), patterns_(std::move(patterns)), places_(devicePlaces()) {
  setWidth(480);
  setHeight(600);
  setStyle("verticalGap"_n, 8);
  Design::pad(*this, {Design::margin, 4, Design::margin, Design::gap});
  addHeading();
  list_ = add(make<ListView>());
  Design::dressList(*list_);
  list_->setStyle("horizontalGap"_n, Design::gap);
  list_->setMinHeight(Design::fingerSize);
  list_->addEventListener("itemClick"_n, {this, &FileDialog::rowTapped});
  list_->addEventListener("change"_n, {this, &FileDialog::updateButton});
  confirm_ = addButton(action, Listener(this, [this](Event&) {
                         // confirm() may close the dialog, so a reference keeps it alive until the
                         // handler is done.
                         const Ref<Dialog> kept = this;
                         if (canConfirm()) confirm();
                       }));
  addButton("Cancel", Listener(this, [this](Event&) { close(); }));
}

void FileDialog::addHeading() {
  HBox* row = add(make<HBox>());
  row->setPercentWidth(100);
  row->setClipContent(false);
  row->setStyle("verticalAlign"_n, "middle");
  row->setStyle("horizontalGap"_n, 0);
  up_ = row->add(Design::toolButton(Glyph::Left, "Back", {this, &FileDialog::goUp}));
  heading_ = row->add(Design::label({}, "title"));
  heading_->setStyle("fontSize"_n, Design::bodyFont);
  heading_->setPercentWidth(100);
  heading_->setMinWidth(0);
}

// Must run in the subclass constructor: showFolder() ends in the virtual canConfirm(), which this
// base class leaves pure. It also needs warning_ to exist.
void FileDialog::finish() {
  warning_ = add(Design::paragraph({}, "warning"));
  // The remembered folder may have been removed since; the first place is opened then.
  const bool isStillThere = !lastFolder().isEmpty() && QFileInfo(lastFolder()).isDir();
  showFolder(isStillThere ? lastFolder() : places_.front().path);
}

void FileDialog::warn(const QString& text) {
  warning_->setText(text);
  setShown(*warning_, !text.isEmpty());
}

void FileDialog::accept() {
  lastFolder() = folder_;
  close();
}

void FileDialog::showFolder(const QString& path) {
  if (path.isEmpty()) places_ = devicePlaces();  // a drive may have been plugged in since
  const auto entries = path.isEmpty() ? std::optional(places_) : listFolder(path, patterns_);
  const auto place = std::ranges::find(places_, path, &FolderEntry::path);
  // A place goes by its given name, any other folder by the last part of its path.
  const QString name = place == places_.end() ? QFileInfo(path).fileName() : place->name;
  heading_->setText(path.isEmpty() ? "Places" : name);
  Design::enableTool(*up_, !path.isEmpty());
  // Also clears an earlier warning. An unreadable folder is still entered, with an empty list, so
  // that "Back" leads out of it.
  warn(entries ? "" : "This folder cannot be read.");
  folder_ = path;
  entries_ = entries.value_or(std::vector<FolderEntry>());
  list_->setSelectedIndex(-1);
  // Rows and entries_ share their indexes, on which selectedEntry() relies.
  list_->setDataProvider(rowsOf(entries_));
  list_->setVerticalScrollPosition(0);
  updateButton();
}

void FileDialog::goUp() {
  // A place leads back to the list of places, not to its parent folder. If "/data/docs" is a
  // place, "/data/docs/plans" goes up to it, and from there the path becomes "".
  const bool isPlace = std::ranges::count(places_, folder_, &FolderEntry::path) > 0;
  showFolder(isPlace ? "" : QFileInfo(folder_).path());
}

// The pointer leads into entries_ and holds until the next showFolder().
const FolderEntry* FileDialog::selectedEntry() const {
  const int index = list_->selectedIndex();
  return index >= 0 && index < std::ssize(entries_) ? &entries_[index] : nullptr;
}

void FileDialog::rowTapped() {
  const FolderEntry* entry = selectedEntry();
  if (!entry) return;
  // The path is copied because showFolder() takes a reference and replaces entries_, where this
  // one lives.
  if (entry->kind != FolderEntry::Kind::File) return showFolder(QString(entry->path));
  filePicked(*entry);
  updateButton();
}

void FileDialog::updateButton() {
  confirm_->setEnabled(canConfirm());
}

}  // namespace sarvik
