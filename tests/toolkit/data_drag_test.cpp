/*
 * Drives data drags with simulated touches and reads the events noted at target and initiator,
 * then checks which cursor wins when several are set. A drag starts with a press and doDrag(),
 * needs moves to reach a target, and ends by release or cancel.
 */
#include "toolkit/input/data_drag.h"

#include "stage_test.h"
#include "toolkit/input/cursors.h"

namespace sarvik {

using DataDrags = StageTest;

TEST_F(DataDrags, DropOnlyOnWhoAcceptsAndNotWhenBrokenOff) {
  using Touch = TouchPoint::State;
  auto target = make<Container>();
  target->setStyle("backgroundColor"_n, 0);
  target->setWidth(100);
  target->setHeight(100);
  show(target);
  Component* initiator = show(make<Container>());
  // Accepting in dragEnter is what lets the target take part; with another format it gets no
  // dragOver, dragExit or dragDrop.
  target->addEventListener("dragEnter"_n, Listener(target, [&](Event& event) {
                             if (dynamic_cast<DragEvent&>(event).dragSource()->hasFormat("items"_n))
                               DataDrag::acceptDragDrop(target);
                           }));
  QStringList events;
  note(target, events, {"dragOver", "dragExit", "dragDrop"});
  note(initiator, events, {"dragComplete"});
  const struct {
    const char* format;
    bool isCancelled;
    const char* events;
  } cases[] = {{"items", false, "dragOver dragDrop dragComplete"},
               {"items", true, "dragOver dragExit dragComplete"},
               {"treeItems", false, "dragComplete"}};
  for (const auto& each : cases) {
    auto source = make<DragSource>();
    source->addData(1, each.format);
    touch(Touch::Pressed, {200, 200});
    ASSERT_TRUE(DataDrag::doDrag(*initiator, source, *make<PointerEvent>(), make<Shape>()));
    touch(Touch::Moved, {50, 50});
    touch(Touch::Moved, {40, 40});
    // The release that follows a cancel must add no dragDrop and no second dragComplete.
    if (each.isCancelled) pointer.cancel();
    touch(Touch::Released, {40, 40});
    // The exchange also empties the list for the next case.
    EXPECT_EQ(std::exchange(events, {}).join(' '), each.events);
    EXPECT_FALSE(DataDrag::isDragging());
    EXPECT_EQ(Cursors::shape(), std::nullopt);
  }
}

TEST_F(DataDrags, TheMostUrgentCursorShowsAndOfEqualOnesTheLatest) {
  const int urgent = Cursors::setCursor(Qt::SplitHCursor, Cursors::Priority::High);
  Cursors::setCursor(Qt::BusyCursor);
  const int picture = Cursors::setCursor(Value(Shape::staticClass()));
  EXPECT_EQ(Cursors::shape(), Qt::SplitHCursor);
  Cursors::removeCursor(urgent);
  // A class given as cursor is shown as a picture, so the system's own cursor is blank.
  EXPECT_EQ(Cursors::shape(), Qt::BlankCursor);
  Cursors::removeCursor(picture);
  EXPECT_EQ(Cursors::shape(), Qt::BusyCursor);
  Cursors::removeAllCursors();
  EXPECT_EQ(Cursors::shape(), std::nullopt);
}

}  // namespace sarvik
