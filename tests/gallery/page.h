#pragma once

#include <functional>
#include <vector>

#include "toolkit/controls/containers/box.h"

namespace sarvik::gallery {

// One page of the gallery. Each stands in a file of its own and enters itself:
//
//   const Page buttonsPage(10, "Buttons", "What is pressed", [](Box& page) { ... });
struct Page {
  Page(int place, const char* title, const char* subtitle, std::function<void(Box& page)> fill);
  static std::vector<const Page*> all();  // in their places

  int place;
  QString title;
  QString subtitle;
  std::function<void(Box& page)> fill;
};

// What pages are made of. Cards in a row share its width.
Box& addRow(Box& parent);
Box& addCard(Box& parent, const QString& title, const QString& note = {});
Box& addLine(Box& card);  // things side by side
void addCaption(Box& parent, const QString& text);

// A picture for buttons and titles, drawn with lines in a square of 16 pixels.
enum class Picture { Plus, Gear, Bell, Bulb };
Value picture(Picture picture, uint32_t color = 0x41525C);

}  // namespace sarvik::gallery
