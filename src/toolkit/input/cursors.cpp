/*
 * Keeps one list of all cursors that are set, sorted so that the front one shows. Setting or
 * removing a cursor changes the list, then shows the front picture, hides the others and requests
 * a frame in which the window picks up the new shape. Pictures are nodes in the stage's cursor
 * layer that move with the pointer.
 */
#include "toolkit/input/cursors.h"

#include "toolkit/controls/styled_node.h"
#include "toolkit/stage.h"

namespace sarvik {

namespace {

class CursorPicture : public Component {
 public:
  CursorPicture(const Value& source, QPointF offset) : offset_(offset) {
    setMouseEnabled(false);
    setMouseChildren(false);
    picture_.show(*this, source, QStringLiteral("cursor"));
    Stage::instance().addEventListener("mouseMove"_n, Listener(this, &CursorPicture::follow), true);
    // Puts the picture under the pointer at once, without waiting for the first move.
    follow();
  }

 protected:
  void updateDisplay(QSizeF) override { picture_.place({offset_, picture_.preferredSize()}); }

 private:
  void follow() { move(Stage::instance().pointer().x(), Stage::instance().pointer().y()); }

  StyledNode picture_{Layer::Above};
  QPointF offset_;
};

struct SetCursor {
  int id;
  Cursors::Priority priority;
  Qt::CursorShape shape;
  Ref<CursorPicture> picture;
};

// The one that shows comes first.
std::vector<SetCursor>& setCursors() {
  // The list is never destroyed, so a holder that goes at program exit can still remove its
  // cursor.
  static auto& cursors = *new std::vector<SetCursor>;
  return cursors;
}

void showFirstPicture() {
  for (const SetCursor& cursor : setCursors())
    if (cursor.picture) cursor.picture->setVisible(&cursor == &setCursors().front());
  Frames::instance().request();  // the window takes the shape with the next frame
}

}  // namespace

int Cursors::setCursor(const Look& look, Priority priority, QPointF offset) {
  static int lastId = 0;
  // The blank shape stays for a picture, so that the platform's pointer does not show as well.
  SetCursor cursor{++lastId, priority, Qt::BlankCursor, nullptr};
  if (const auto* shape = std::get_if<Qt::CursorShape>(&look))
    cursor.shape = *shape;
  else
    cursor.picture = Stage::instance()
                         .layer(Stage::Layer::Cursor)
                         .addChrome(make<CursorPicture>(std::get<Value>(look), offset));
  // A smaller number is more urgent. Placing the new one before the first equal or less urgent one
  // lets the latest win: a new Medium among High, Medium, Low becomes the second.
  const auto place =
      std::ranges::find_if(setCursors(), [&](const SetCursor& other) { return other.priority >= priority; });
  setCursors().insert(place, std::move(cursor));
  showFirstPicture();
  return lastId;
}

void Cursors::removeCursor(int id) {
  const auto cursor = std::ranges::find(setCursors(), id, &SetCursor::id);
  // Ids start at 1, so the 0 of a holder without a cursor ends here.
  if (cursor == setCursors().end()) return;
  Stage::instance().layer(Stage::Layer::Cursor).removeChrome(cursor->picture);
  setCursors().erase(cursor);
  showFirstPicture();
}

void Cursors::removeAllCursors() {
  while (!setCursors().empty()) removeCursor(setCursors().back().id);
}

std::optional<Qt::CursorShape> Cursors::shape() {
  if (setCursors().empty()) return {};
  return setCursors().front().shape;
}

void HeldCursor::show(const Cursors::Look& look, Cursors::Priority priority) {
  remove();
  id_ = Cursors::setCursor(look, priority);
}

}  // namespace sarvik
