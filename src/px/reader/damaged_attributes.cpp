/*
 * Checks the geometry, brush and font attributes of one element and writes a warning for each that
 * cannot be read in full. logDamagedAttributes picks the check by attribute name, and for a
 * geometry also by element name. Nothing is changed or rejected here.
 */
#include "px/reader/damaged_attributes.h"

#include <QDebug>
#include <QRegularExpression>

#include "core/numbers.h"
#include "core/xml.h"
#include "px/brushes/px_brush.h"

namespace sarvik {

static bool isSoundGeometry(const QString& shape, const QString& text) {
  // Only path letters, digits, signs and separators may occur, and the last must be a digit, a
  // point or a z: "M0,0 L10," fails because a coordinate is missing after the comma.
  static const QRegularExpression path(QStringLiteral(R"(^[-+.,\s\deEmlhvcsqtazMLHVCSQTAZ]*[\d.zZ]\s*$)"));
  if (shape == u"Path") return text.contains(path);
  const QString blanked = QString(text).replace(u',', u' ');
  const auto fields = QStringView(blanked).split(u' ', Qt::SkipEmptyParts);
  // A polygon needs x and y in pairs, any other shape exactly four numbers: "0,0 10,5" has four
  // fields and passes, "0,0 10" has three and fails.
  const bool isComplete = shape == u"Polygon" ? fields.size() % 2 == 0 : fields.size() == 4;
  return isComplete &&
         std::ranges::all_of(fields, [](QStringView field) { return std::isfinite(textToNumber(field)); });
}

static bool isSoundBrush(const QString& text) {
  static const QRegularExpression hexadecimal(QStringLiteral("^#[[:xdigit:]]{1,8}$"));
  switch (PxBrush::kindOf(text)) {
    case PxBrush::Kind::Color:
      // Only colours written with # are checked, for one to eight hexadecimal digits; other colour
      // texts pass.
      return !text.startsWith(u'#') || text.contains(hexadecimal);
    case PxBrush::Kind::LinearGradient:
    case PxBrush::Kind::RadialGradient:
      return !PxBrush::parseGradient(text).entries.empty();
    case PxBrush::Kind::Image:
      return !PxBrush::parseImage(text).empty();
    default:
      return text == u"null";
  }
}

// One word that reads as a number above 0 is enough, wherever it stands.
static bool isSoundFont(const QString& text) {
  const auto isSize = [](QStringView word) { return parseFloat(word) > 0; };
  return text == u"null" || std::ranges::any_of(QStringView(text).split(u' '), isSize);
}

void logDamagedAttributes(const Xml& widget) {
  for (const Xml::Attribute& attribute : widget.attributes()) {
    const QString &name = attribute.name, &text = attribute.value;
    if (text.isEmpty()) continue;
    const bool isBrush =
        name == u"fill" || name == u"stroke" || name == u"background" || name == u"foreground";
    if ((isBrush && !isSoundBrush(text)) || (name == u"font" && !isSoundFont(text)) ||
        (name == u"geom" && !isSoundGeometry(widget.name(), text)))
      qWarning().noquote()
          << QStringLiteral("Px: the %1 of a %2 is damaged: \"%3\"").arg(name, widget.name(), text.left(80));
  }
}

}  // namespace sarvik
