#pragma once

#include <QPointF>
#include <optional>
#include <variant>

#include "core/value.h"

namespace sarvik {

// What the mouse pointer looks like. Of all cursors that are set, the most urgent one shows; of equal ones,
// the latest.
namespace Cursors {

enum class Priority : uint8_t { High = 1, Medium, Low };
// One of the platform's shapes, or a picture: its class, its address or a node.
using Look = std::variant<Qt::CursorShape, Value>;

// Returns an id above 0. A picture's top-left corner stands at `offset` from the pointer.
int setCursor(const Look& look, Priority priority = Priority::Medium, QPointF offset = {});
void removeCursor(int id);
void removeAllCursors();
std::optional<Qt::CursorShape> shape();  // for the window: blank under a picture, none without any cursor

}  // namespace Cursors

// At most one cursor, which goes with its holder.
class HeldCursor {
 public:
  HeldCursor() = default;
  HeldCursor(const HeldCursor&) = delete;
  ~HeldCursor() { remove(); }

  void show(const Cursors::Look& look, Cursors::Priority priority = Cursors::Priority::Medium);
  void remove() { Cursors::removeCursor(std::exchange(id_, 0)); }

 private:
  int id_ = 0;
};

}  // namespace sarvik
