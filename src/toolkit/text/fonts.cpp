#include "toolkit/text/fonts.h"

#include <QFontDatabase>
#include <QSet>

#include "toolkit/text/font_face.h"

namespace sarvik {

static QSet<QString>& installedFamilies() {
  static QSet<QString> families;
  if (families.isEmpty())
    for (const QString& family : QFontDatabase::families()) families.insert(family);
  return families;
}

QStringList fontFamilies() {
  QStringList families = installedFamilies().values();
  families.sort();
  return families;
}

QStringList addFont(const QByteArray& file) {
  const int id = QFontDatabase::addApplicationFontFromData(file);
  if (id < 0) return {};
  installedFamilies().clear();
  FontFace::reload();
  return QFontDatabase::applicationFontFamilies(id);
}

QString installedFamily(const QString& face) {
  const QString sans = QStringLiteral("Liberation Sans");
  if (face == QLatin1String("Arial") || face == QLatin1String("ArialEmbedded")) return sans;
  return installedFamilies().contains(face) ? face : sans;
}

int pixelSize(double size) {
  return std::isfinite(size) ? qRound(std::clamp(size, 1.0, 1000.0)) : 12;
}

QFont fontOf(const TextFormat& format) {
  QFont font = FontFace::of(format).font();
  if (format.underline) font.setUnderline(true);
  if (format.letterSpacing != 0) font.setLetterSpacing(QFont::AbsoluteSpacing, format.letterSpacing);
  if (format.kerning) {
    font.setKerning(true);
    font.setStyleStrategy(QFont::NoSubpixelAntialias);
  }
  return font;
}

}  // namespace sarvik
