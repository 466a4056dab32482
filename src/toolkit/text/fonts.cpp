/*
 * Settles which installed family and whole pixel size a format is drawn with, and builds the
 * matching QFont from the shared face.
 */
#include "toolkit/text/fonts.h"

#include <QFontDatabase>
#include <QSet>

#include "toolkit/text/font_face.h"

namespace sarvik {

static const QSet<QString>& installedFamilies() {
  // Read once: families installed later are not noticed.
  static const QSet<QString> families = [] {
    const QStringList names = QFontDatabase::families();
    return QSet<QString>(names.begin(), names.end());
  }();
  return families;
}

QStringList fontFamilies() {
  QStringList families = installedFamilies().values();
  families.sort();
  return families;
}

QString installedFamily(const QString& face) {
  const QString sans = QStringLiteral("Liberation Sans");
  if (face == QLatin1String("Arial") || face == QLatin1String("ArialEmbedded")) return sans;
  return installedFamilies().contains(face) ? face : sans;
}

int pixelSize(double size) {
  // Clamped before rounding, so 0.2 becomes 1 and huge sizes stay within int; infinity and NaN
  // give 12.
  return std::isfinite(size) ? qRound(std::clamp(size, 1.0, 1000.0)) : 12;
}

QFont fontOf(const TextFormat& format) {
  QFont font = FontFace::of(format).font();
  if (format.underline) font.setUnderline(true);
  if (format.letterSpacing != 0) font.setLetterSpacing(QFont::AbsoluteSpacing, format.letterSpacing);
  // Kerning needs shaping, so the face's strategy, which prefers none, is replaced as well.
  if (format.kerning) {
    font.setKerning(true);
    font.setStyleStrategy(QFont::NoSubpixelAntialias);
  }
  return font;
}

}  // namespace sarvik
