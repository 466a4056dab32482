#pragma once

#include <QByteArray>
#include <QImage>
#include <functional>
#include <vector>

#include "core/hook.h"
#include "core/object.h"

namespace sarvik {

struct FileFilter {
  QString name;
  QString patterns;  // "*.png;*.jpg"
};

// Files that the user picks from the device and puts there, by dialogs that never block. Cancelling tells
// nobody.
class Files {
 public:
  struct Picked {
    QString name;
    QByteArray bytes;
    QString error;  // why it cannot be read; null when it was
  };
  using OnPicked = std::function<void(const Picked&)>;
  using OnSaved = std::function<void(const QString& error)>;  // null when all was well

  static Files& instance();
  static Files* replace(Files* files);  // for tests; returns the one before, none for the device's

  virtual ~Files() = default;
  virtual void open(const std::vector<FileFilter>& filters, Object* receiver, OnPicked done) = 0;
  virtual void save(const QString& proposedName, const QByteArray& bytes, Object* receiver, OnSaved done) = 0;
};

inline Hook<Files&()> deviceFiles("deviceFiles");

// With "_" for what must not stand in the name of a file: separators, control characters, the signs that
// memory sticks refuse, and a first dot, which would hide it.
QString cleanFileName(const QString& name);

QByteArray encodePng(const QImage& image);
QByteArray encodeJpeg(const QImage& image, int quality = 85);  // what shows through becomes white

}  // namespace sarvik
