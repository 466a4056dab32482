#pragma once

#include <QSet>

#include "core/observable_list.h"
#include "core/xml.h"
#include "environment/notifications/notification_item.h"

namespace sarvik {

struct FileContent;

// Named presets that a user keeps in one file of their folder on the host. The file is never written before
// it was read or is known to be missing; what was added or removed until then is applied to what is read.
class GalleryManager : public Object {
 public:
  void follow(const QString& host, const QString& login);  // at each login; loads that user's presets
  void loadUserGallery();
  // Writes what has changed, and tells of it in a toast. A user's first store of the run keeps the former
  // file as ".bak", which is read when the file itself is missing. After a failure the changes wait for the
  // next store.
  void storeUserGallery();

 protected:
  struct Kind {
    QString fileName, rootElement, toastTitle;
  };
  explicit GalleryManager(Kind kind) : kind_(std::move(kind)) {}

  ObservableList* items() const { return items_; }
  void change(const QString& name, const Ref<Object>& item);  // none removes

  virtual void takeOver(Object& item, const Object& other) const = 0;
  virtual Ref<Object> readItem(const Xml& pattern, const QString& name) const = 0;
  virtual void writeItem(const Object& item, Xml& pattern) const = 0;
  virtual void addDefaults() = 0;

 private:
  struct Change {
    QString name;
    Ref<Object> item;
  };

  bool apply(const Change& change);
  void clear();
  QString backupName() const { return QString(kind_.fileName).replace(".xml", ".bak"); }
  void read(const QString& path, std::function<void(const FileContent&)> take);
  void loaded(const FileContent& content);
  QString markup() const;
  void upload();
  void stored(bool succeeded);
  void tell(const QString& text, int type);

  Kind kind_;
  QString host_, path_;
  Ref<Object> visit_ = make<Object>();  // of one user; nobody hears the answers to an earlier one
  QSet<QString> backedUp_;              // host and path
  Ref<ObservableList> items_ = make<ObservableList>();
  QHash<QString, Ref<Object>> index_;
  std::vector<Change> unstored_;
  size_t changesInUpload_ = 0;
  bool isChanged_ = false;
  bool isRead_ = false;
  bool isBusy_ = false;  // reading or storing
  bool isStoreDue_ = false;
  Ref<NotificationItem> toast_;
};

}  // namespace sarvik
