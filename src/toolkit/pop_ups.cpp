/*
 * Keeps pop-ups as children of one layer of the stage, whose child order is the stacking order: a
 * pop-up is modal when a Blanket lies directly beneath it. The layer's PopUpLayout fits them into
 * the window, guided by two weak tables that tell which are centered and which grow.
 * OutsidePresses holds the callbacks of those that close on a press elsewhere. Code that reorders
 * the children has to keep each blanket right under its pop-up.
 */
#include "toolkit/pop_ups.h"

#include "core/weak_table.h"
#include "toolkit/application.h"
#include "toolkit/passes.h"
#include "toolkit/stage.h"

namespace sarvik {

namespace {

WeakTable<QSizeF>& growingPopUps() {  // with the size that was last fitted into the window
  static auto& popUps = *new WeakTable<QSizeF>;
  return popUps;
}

// Takes the pointer for everything under it, however large the window becomes.
class Blanket : public Component {
 public:
  Blanket() {
    setName(QStringLiteral("modalWindow"));
    setPercentWidth(100);
    setPercentHeight(100);
  }

  void giveBackFocus() const {
    if (focusBefore_ && focusBefore_->stage() && !PopUps::isUnderModal(*focusBefore_))
      focusBefore_->setFocus();
  }

 protected:
  void updateDisplay(QSizeF size) override {
    drawing().clear();
    drawing().fillRect(QRectF(QPointF(), size), color("modalTransparencyColor"_n, 0xDDDDDD),
                       number("modalTransparency"_n, 0.5));
  }

 private:
  // Taken while the blanket is made, which add() does before the pop-up enters the layer, so this
  // is the focus from before it opened.
  const WeakRef<Component> focusBefore_ = Stage::instance().focus();
};

class PopUpLayout : public AbsoluteLayout {
 public:
  static WeakTable<QPointF>& centered() {  // with the place that each was given
    static auto& popUps = *new WeakTable<QPointF>;
    return popUps;
  }

  // Records the place so that fit() can tell by comparison whether somebody has moved the pop-up
  // since. It is rounded down and not negative: a width of 400 in a room of 1001 gives x = 300.
  static void center(Component& popUp, QSizeF room) {
    const QPointF place(std::max(0.0, std::floor((room.width() - popUp.width()) / 2)),
                        std::max(0.0, std::floor((room.height() - popUp.height()) / 2)));
    centered()[&popUp] = place;
    popUp.move(place.x(), place.y());
  }

  void update(Container& container, QSizeF room) const override {
    AbsoluteLayout::update(container, room);
    if (room.isEmpty()) return;
    const bool isResized = std::exchange(room_, room) != room;
    for (const Ref<Node>& child : std::vector(container.children().content))
      if (auto* popUp = dynamic_cast<Component*>(child.get())) fit(*popUp, isResized);
  }

 private:
  // Growth comes first because it changes the size that the later steps use. A centered pop-up
  // still at its recorded place is centered anew. Others are pushed back inside after a resize or,
  // if they grow, after a change of their own size: x = 900 with a width of 300 in a room of 1000
  // becomes 700.
  void fit(Component& popUp, bool isResized) const {
    QSizeF* fitted = growingPopUps().find(&popUp);
    if (isResized && fitted) PopUps::growWithWindow(popUp);
    if (centered().contains(&popUp))
      popUp.setActualSize(std::min(popUp.width(), room_.width()), std::min(popUp.height(), room_.height()));
    if (const QPointF* place = centered().find(&popUp); place && *place == QPointF(popUp.x(), popUp.y()))
      return center(popUp, room_);
    const QSizeF size(popUp.width(), popUp.height());
    // Exchanged in a statement of its own, as behind `isResized ||` the new size would go
    // unrecorded after a resize.
    const bool hasNewSize = fitted && std::exchange(*fitted, size) != size;
    if (isResized || hasNewSize)
      popUp.move(std::max(0.0, std::min(popUp.x(), room_.width() - popUp.width())),
                 std::max(0.0, std::min(popUp.y(), room_.height() - popUp.height())));
  }

  mutable QSizeF room_ = Stage::instance().ownSize();
};

Container& layer() {
  static Container& layer = []() -> Container& {
    auto& layer = static_cast<Container&>(Stage::instance().layer(Stage::Layer::PopUps));
    layer.setLayout(std::make_unique<PopUpLayout>());
    return layer;
  }();
  return layer;
}

// Relies on add() and bringToFront() keeping the pair adjacent; null for a pop-up that is not
// modal.
Blanket* blanketUnder(const Component* popUp) {
  return dynamic_cast<Blanket*>(layer().getChildAt(layer().getChildIndex(popUp) - 1));
}

// Closes the pop-ups that wait for a press elsewhere. Presses on other pop-ups do not count.
class OutsidePresses : public Object {
 public:
  struct Entry {
    WeakRef<Component> popUp;
    WeakRef<Component> spared;
    std::function<void()> close;
  };

  static OutsidePresses& instance() {
    static auto& presses = *make<OutsidePresses>().leak();
    return presses;
  }
  void add(Entry entry) {
    Stage::instance().addEventListener("mouseDown"_n, {this, &OutsidePresses::pressed}, true);
    std::erase_if(entries_, [&](const Entry& one) { return one.popUp == entry.popUp; });
    entries_.push_back(std::move(entry));
  }

 private:
  // Entries of pop-ups that are gone are swept out here, at the next press, not when they close. A
  // blanket or the bare layer counts as outside. The loop runs over a copy because a callback may
  // add entries.
  void pressed(Event& event) {
    std::erase_if(entries_, [](const Entry& entry) { return !PopUps::isShown(entry.popUp); });
    auto* target = dynamic_cast<Node*>(event.target());
    if (layer().contains(target) && !dynamic_cast<Blanket*>(target) && target != &layer()) return;
    for (const Entry& entry : std::vector(entries_))
      if (!entry.spared || !entry.spared->contains(target)) entry.close();
  }

  std::vector<Entry> entries_;
};

QSizeF sizeOf(Component& popUp) {
  popUp.validateNow();
  return {popUp.width(), popUp.height()};
}

QSizeF window() {
  return Stage::instance().ownSize();
}

}  // namespace

void PopUps::add(Component* popUp, Component* parent, bool modal) {
  if (isShown(popUp)) return bringToFront(popUp);
  if (modal) layer().add(make<Blanket>());
  popUp->setStyleParent(parent ? parent : &Application::instance());
  layer().addChild(popUp);
}

void PopUps::remove(Component* popUp) {
  if (!isShown(popUp)) return;
  const Ref<Component> kept = popUp;
  PopUpLayout::centered().remove(popUp);
  const Ref<Blanket> blanket = blanketUnder(popUp);
  const Component* focus = Stage::instance().focus();
  // Asked before the children go. Focus that has moved outside the pop-up is left alone, and it is
  // given back last, when this modal no longer counts as covering the old holder.
  const bool holdsFocus = !focus || popUp->contains(focus);
  if (blanket) layer().removeChild(blanket);
  layer().removeChild(popUp);
  if (blanket && holdsFocus) blanket->giveBackFocus();
}

void PopUps::bringToFront(Component* popUp) {
  if (!isShown(popUp)) return;
  // The blanket goes up first and the pop-up after it, so that they end adjacent: [blanket, A, B]
  // turns into [A, B, blanket], then [B, blanket, A].
  if (Blanket* blanket = blanketUnder(popUp)) layer().setChildIndex(blanket, layer().numChildren() - 1);
  layer().setChildIndex(popUp, layer().numChildren() - 1);
}

// The scale moves in quarters from 1 to 2: a window of 1600 by 900 gives the smaller of 1.56 and
// 1.41, hence 1.25. Explicit sizes are multiplied by the change of scale, so a width of 400
// becomes 500.
void PopUps::growWithWindow(Component& popUp) {
  constexpr double plainWidth = 1024, plainHeight = 640, most = 2, step = 0.25;
  const double room = std::min(window().width() / plainWidth, window().height() / plainHeight);
  const double scale = std::clamp(std::floor(room / step) * step, 1.0, most), growth = scale / popUp.scaleX();
  // Entered even when nothing has to be scaled now, since the layout looks here at the next
  // resize.
  growingPopUps()[&popUp];
  if (growth == 1) return;
  popUp.setScaleX(scale);
  popUp.setScaleY(scale);
  if (!std::isnan(popUp.explicitWidth())) popUp.setWidth(popUp.explicitWidth() * growth);
  if (!std::isnan(popUp.explicitHeight())) popUp.setHeight(popUp.explicitHeight() * growth);
}

bool PopUps::isShown(const Component* popUp) {
  return popUp && popUp->parent() == &layer();
}

Component* PopUps::topmostModal() {
  for (int i = layer().numChildren() - 1; i > 0; --i)
    if (dynamic_cast<Blanket*>(layer().getChildAt(i - 1)))
      return dynamic_cast<Component*>(layer().getChildAt(i));
  return nullptr;
}

Component* PopUps::around(const Node* node) {
  while (node && node->parent() != &layer()) node = node->parent();
  return const_cast<Component*>(dynamic_cast<const Component*>(node));
}

bool PopUps::isUnderModal(const Node& node) {
  const Component* modal = topmostModal();
  return modal && layer().getChildIndex(around(&node)) < layer().getChildIndex(modal);
}

void PopUps::center(Component* popUp) {
  // The size may not be final yet. This call records the place, and the layout run below finds the
  // pop-up there and centers it again.
  PopUpLayout::center(*popUp, window());
  layer().invalidateDisplay();
  layer().validateNow();  // it gives the size
}

void PopUps::placeBeside(Component* popUp, const Component& anchor) {
  const QSizeF size = sizeOf(*popUp), room = window();
  const QRectF place = anchor.toStage().mapRect(QRectF(QPointF(), anchor.ownSize()));
  // With too little room on both sides it stays below. In a window 600 high, an anchor from 500 to
  // 530 puts a pop-up of height 100 at 400.
  const bool above = place.bottom() + size.height() > room.height() && place.top() >= size.height();
  popUp->move(std::max(0.0, std::min(place.left(), room.width() - size.width())),
              above ? place.top() - size.height() : place.bottom());
}

void PopUps::placeAt(Component* popUp, QPointF point) {
  const QSizeF size = sizeOf(*popUp), room = window();
  const double x = point.x() + size.width() > room.width() ? point.x() - size.width() : point.x();
  popUp->move(std::max(0.0, x), std::max(0.0, std::min(point.y(), room.height() - size.height())));
}

void PopUps::closeOnPressOutside(Component* popUp, std::function<void()> close, Component* spared) {
  callLater(popUp, [popUp, close = std::move(close), spared = WeakRef<Component>(spared)] {
    if (isShown(popUp)) OutsidePresses::instance().add({popUp, spared, close});
  });
}

}  // namespace sarvik
