#pragma once

#include <optional>
#include <vector>

#include "core/colors.h"
#include "core/list.h"

// The one notation of paints in station graphics: "#80ff0000", "aliceBlue",
// "linearGradient( angle(90) stop(0% red) stop(100% blue) )", "image( source(file:^a.png) tile(true) )".
namespace sarvik::PxBrush {

enum class Kind : uint8_t { None, Color, LinearGradient, RadialGradient, Image };
Kind kindOf(const QString& text);

struct Gradient {
  struct Entry {
    double ratio = 0;
    ColorValue color;
  };
  std::vector<Entry> entries;   // in the order of the text
  std::optional<double> angle;  // clockwise, whereas the text counts the other way
};
Gradient parseGradient(const QString& text);

// Gives a gradient fill or stroke the angle of the text, and its stops as objects of the class Entry.
template <class Entry, class Paint>
Ref<Paint> withGradient(Ref<Paint> paint, const QString& text) {
  const Gradient gradient = parseGradient(text);
  auto entries = make<List>();
  for (const auto& [ratio, color] : gradient.entries)
    entries->add(make<Entry>(color.rgb, ratio, color.alpha));
  if (gradient.angle) paint->setAngle(*gradient.angle);
  paint->setEntries(entries);
  return paint;
}

struct Setting {
  QString name;
  QString value;
};
std::vector<Setting> parseImage(const QString& text);

}  // namespace sarvik::PxBrush
