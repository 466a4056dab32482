#include "platform/files.h"

#include <QBuffer>
#include <QFileDialog>
#include <QPainter>
#include <QRegularExpression>
#include <QSaveFile>

#include "core/error.h"
#include "platform/dialogs.h"
#include "platform/private_file.h"

namespace sarvik {

namespace {

Files*& currentFiles() {
  static Files* files = new Files;
  return files;
}

// Shows a dialog over the program; `done` gets the path that the user decides on.
void ask(QFileDialog* dialog, Object* receiver, std::function<void(const QString& path)> done) {
  QObject::connect(dialog, &QFileDialog::fileSelected,
                   [receiver = WeakRef<Object>(receiver), done = std::move(done)](const QString& path) {
                     if (receiver.expired()) return;
                     const Ref<Object> kept = receiver.get();
                     guard(kept, [&] { done(path); });
                   });
  showOverProgram(dialog);
}

QString toNameFilter(const FileFilter& filter) {
  const QString patterns = QString(filter.patterns).replace("*.*", "*").replace(';', ' ');
  return filter.name.trimmed() + " (" + patterns + ')';
}

QByteArray encode(const QImage& image, const char* format, int quality) {
  QBuffer buffer;
  return image.save(&buffer, format, quality) ? buffer.data() : QByteArray();
}

}  // namespace

Files& Files::instance() {
  return *currentFiles();
}

Files* Files::replace(Files* files) {
  return std::exchange(currentFiles(), files);
}

void Files::open(const std::vector<FileFilter>& filters, Object* receiver, OnPicked done) {
  auto* dialog = new QFileDialog;
  dialog->setFileMode(QFileDialog::ExistingFile);
  QStringList names;
  for (const FileFilter& filter : filters) names += toNameFilter(filter);
  dialog->setNameFilters(names);
  ask(dialog, receiver, [done = std::move(done)](const QString& path) {
    QFile file(path);
    const bool opened = file.open(QFile::ReadOnly);
    const QByteArray bytes = file.readAll();
    const bool isRead = opened && file.error() == QFile::NoError;
    done({QFileInfo(path).fileName(), bytes, isRead ? QString() : file.errorString()});
  });
}

void Files::save(const QString& proposedName, const QByteArray& bytes, Object* receiver, OnSaved done) {
  auto* dialog = new QFileDialog;
  dialog->setAcceptMode(QFileDialog::AcceptSave);
  dialog->selectFile(cleanFileName(proposedName));
  ask(dialog, receiver, [bytes, done = std::move(done)](const QString& path) {
    QSaveFile file(path);
    const bool isSaved = file.open(QFile::WriteOnly) && commitWhole(file, bytes);
    if (done) done(isSaved ? QString() : file.errorString());
  });
}

QString cleanFileName(const QString& name) {
  static const QRegularExpression forbidden(QStringLiteral("[/\\\\\\p{C}]"));
  return QString(name).replace(forbidden, "_");
}

QByteArray encodePng(const QImage& image) {
  return encode(image, "PNG", -1);
}

QByteArray encodeJpeg(const QImage& image, int quality) {
  QImage opaque(image.size(), QImage::Format_RGB32);
  opaque.fill(Qt::white);
  QPainter(&opaque).drawImage(0, 0, image);
  return encode(opaque, "JPEG", quality);
}

}  // namespace sarvik
