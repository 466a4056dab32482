/*
 * Reads the text notation of paints with patterns that pick out the known groups and pass over the
 * rest, so a text with errors yields fewer parts or none. kindOf tells which parser fits; the
 * parsers do not check the kind themselves.
 */
#include "px/brushes/px_brush.h"

#include <QRegularExpression>

#include "core/numbers.h"
#include "core/value.h"

namespace sarvik::PxBrush {

Kind kindOf(const QString& text) {
  if (text.startsWith(u'#')) return Kind::Color;
  if (text.contains(u"linearGradient")) return Kind::LinearGradient;
  if (text.contains(u"radialGradient")) return Kind::RadialGradient;
  if (text.contains(u"image")) return Kind::Image;
  return namedColor(text) ? Kind::Color : Kind::None;
}

static std::vector<Gradient::Entry> parseStops(const QString& text) {
  static const QRegularExpression stop(QStringLiteral(R"(stop\(([^)]*)\))"));
  std::vector<Gradient::Entry> entries;
  for (const QRegularExpressionMatch& match : stop.globalMatch(text)) {
    const QStringList parts = match.captured(1).remove(u'\r').split(u' ');
    // One stop with more or fewer than two parts, such as one with a doubled blank, discards the
    // whole list. A stop with an empty colour is only left out.
    if (parts.size() != 2) return {};
    if (parts[1].isEmpty()) continue;
    const Gradient::Entry entry{parseFloat(parts[0]) / 100, parseColor(parts[1])};
    // A later stop at the same ratio takes the place of the earlier one, so ratios stay distinct.
    const auto earlier = std::find_if(entries.begin(), entries.end(),
                                      [&](const auto& other) { return same(other.ratio, entry.ratio); });
    if (earlier == entries.end())
      entries.push_back(entry);
    else
      *earlier = entry;
  }
  return entries;
}

Gradient parseGradient(const QString& text) {
  static const QRegularExpression angle(QStringLiteral(R"(angle\(([^)]*)\))"));
  Gradient gradient{parseStops(text), {}};
  if (const auto match = angle.match(text); match.hasMatch()) gradient.angle = -parseFloat(match.captured(1));
  return gradient;
}

std::vector<Setting> parseImage(const QString& text) {
  // The first setting may follow the keyword without a blank.
  static const QRegularExpression group(QStringLiteral(R"((?:^image\()?([a-z]+)\((.+?)\))"));
  std::vector<Setting> settings;
  // Each piece is matched alone, so a setting must not contain a blank. "image( source(a.png)
  // tile(true) )" gives source and tile; the pieces "image(" and ")" match nothing.
  for (const QString& piece : text.split(u' '))
    if (const auto match = group.match(piece); match.hasMatch())
      settings.push_back({match.captured(1), match.captured(2)});
  return settings;
}

}  // namespace sarvik::PxBrush
