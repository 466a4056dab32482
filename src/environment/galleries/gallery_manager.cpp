/*
 * Keeps a user's gallery in memory and in step with a file in his directory on the server.
 * follow() starts a visit and reads the file, change() applies and records edits, and
 * storeUserGallery() backs up and uploads. isBusy_ keeps reads and stores from overlapping, and a
 * store asked for meanwhile is noted in isStoreDue_. Edits wait in unstored_ until an upload
 * succeeds, so that a fresh read can replay them.
 */
#include "environment/galleries/gallery_manager.h"

#include "environment/notifications/notification_manager.h"
#include "live/contracts/api.h"
#include "live/contracts/while_alive.h"

namespace sarvik {

void GalleryManager::follow(const QString& host, const QString& login) {
  const QString path = SarvikAPI::getInstance(host, true)->getUserDir(login) + kind_.fileName;
  // On the first call path_ is still empty, so edits made before it survive and are replayed after
  // the read.
  if (!path_.isEmpty() && (host != host_ || path != path_)) {
    unstored_.clear();  // they were somebody else's
    clear();
    isChanged_ = isStoreDue_ = false;
  }
  host_ = host;
  path_ = path;
  // Callbacks are tied to visit_, so a new one drops the answers to earlier requests. That is why
  // isBusy_ can be reset here.
  visit_ = make<Object>();
  isBusy_ = isRead_ = false;
  loadUserGallery();
}

// --- the items ---

void GalleryManager::clear() {
  items_->removeAll();
  index_.clear();
}

// Returns false if the name to remove isn't there, and then change() records nothing. A namesake
// takes over the new contents but stays the same object in the list.
bool GalleryManager::apply(const Change& change) {
  const Ref<Object> held = index_.value(change.name);
  if (!change.item) return index_.remove(change.name) && items_->removeItem(held);
  if (held) {
    takeOver(*held, *change.item);
    return true;
  }
  index_.insert(change.name, change.item);
  items_->addItem(change.item);
  return true;
}

void GalleryManager::change(const QString& name, const Ref<Object>& item) {
  if (!apply({name, item})) return;
  unstored_.push_back({name, item});
  isChanged_ = true;
}

// --- reading ---

void GalleryManager::loadUserGallery() {
  if (path_.isEmpty() || std::exchange(isBusy_, true)) return;
  read(path_, [this](const FileContent& content) {
    const bool isMissing = content.isFinal && !content.failure.isEmpty();
    if (!isMissing) return loaded(content);
    // A store may have failed between its backup and its upload.
    read(path_.chopped(kind_.fileName.size()) + backupName(), [this](const FileContent& backup) {
      // A damaged backup counts as an empty final answer, so the gallery becomes readable and can
      // be stored again.
      const bool isDamaged = !backup.text.isEmpty() && !Xml::tryParse(backup.text);
      loaded(isDamaged ? FileContent{.text = {}, .bytes = {}, .failure = {}, .isFinal = true} : backup);
    });
  });
}

void GalleryManager::read(const QString& path, std::function<void(const FileContent&)> take) {
  const auto answered = [take = std::move(take)](const FileContent& content, const QString&, const QString&) {
    take(content);
  };
  SarvikAPI::getInstance(host_, true)->getNodeDocumentFromOrd(whileAlive(visit_.get(), answered), path, true);
}

void GalleryManager::loaded(const FileContent& content) {
  const bool isEmpty = content.text.trimmed().isEmpty();
  const Ref<Xml> root = isEmpty ? make<Xml>(kind_.rootElement) : Xml::tryParse(content.text);
  isBusy_ = false;
  // Text that doesn't parse, or an empty answer that isn't final, doesn't count as read, and
  // storing waits for a read.
  isRead_ = root && (content.isFinal || !isEmpty);
  if (isRead_ || (root && index_.isEmpty())) {
    // If the file has A and B, and early edits removed A and added C, the list ends up with B and
    // C.
    const std::vector<Change> early = std::exchange(unstored_, {});
    clear();
    for (const Xml* pattern : root->elements("Pattern")) {
      const QString name = pattern->attribute("name");
      apply({name, readItem(*pattern, name)});
    }
    isChanged_ = !early.empty();
    if (index_.isEmpty()) addDefaults();
    for (const Change& change : early) apply(change);
    unstored_ = early;  // without the defaults, which stand in only while there is nothing else
  }
  if (!std::exchange(isStoreDue_, false)) return;
  if (isRead_)
    storeUserGallery();
  else
    stored(false);
}

// --- storing ---

void GalleryManager::storeUserGallery() {
  if (!isChanged_) return;
  if (isBusy_ || !isRead_) {
    isStoreDue_ = true;
    return loadUserGallery();
  }
  isBusy_ = true;
  // The backup is made once for each file, and the upload follows whether or not the rename
  // worked.
  if (backedUp_.contains(host_ + path_)) return upload();
  backedUp_.insert(host_ + path_);
  tell("Making backup for...\n" + kind_.fileName, NotificationItem::INFORMATION_NOTIFICATION);
  SarvikAPI::getInstance(host_, true)
      ->renameFile(whileAlive(visit_.get(), [this](bool) { upload(); }), path_, backupName());
}

QString GalleryManager::markup() const {
  // loaded() takes empty text for an empty gallery and puts the defaults in again.
  if (items_->length() == 0) return "";
  const auto root = make<Xml>(kind_.rootElement);
  for (const Value& item : items_->toArray())
    if (item.isObject()) writeItem(*item.object(), *root->add("Pattern"));
  return root->toMarkup(true);
}

void GalleryManager::upload() {
  isChanged_ = false;
  // Edits made during the upload queue up behind these: with 3 sent and 2 made meanwhile, stored()
  // erases 3 and keeps 2.
  changesInUpload_ = unstored_.size();
  tell("Uploading...\n" + kind_.fileName, NotificationItem::SAVE_NOTIFICATION);
  SarvikAPI::getInstance(host_, true)
      ->uploadFile(whileAlive(visit_.get(), [this](const QString&) { stored(true); }), path_,
                   markup().toUtf8(), whileAlive(visit_.get(), [this] { stored(false); }));
}

void GalleryManager::stored(bool succeeded) {
  isBusy_ = false;
  // Cleared on failure too, so a failed store isn't repeated in a loop. The edits stay for the
  // next call.
  const bool isDue = std::exchange(isStoreDue_, false);
  if (!succeeded) {
    isChanged_ = true;
    return tell("Error uploading file\n" + kind_.fileName + "\nPlease, check network and try again!",
                NotificationItem::WARNING_NOTIFICATION);
  }
  unstored_.erase(unstored_.begin(), unstored_.begin() + ptrdiff_t(changesInUpload_));
  tell(kind_.fileName + "\nuploaded successfully!", NotificationItem::INFORMATION_NOTIFICATION);
  if (isDue) storeUserGallery();
}

// The first message creates the toast, and later ones replace its text.
void GalleryManager::tell(const QString& text, int type) {
  NotificationManager& toasts = NotificationManager::instance();
  if (toast_)
    toasts.updateNotification(toast_, text, kind_.toastTitle, type);
  else
    toast_ = toasts.addNotification(text, kind_.toastTitle, type);
}

}  // namespace sarvik
