/*
 * Computes sizes and positions of a container's children, either from constraint styles or in one
 * row or column, and fits a view into an area. Both layouts work on the components that inLayout
 * returns and express their rules through Axis, so one rule serves width and height. measure
 * reports preferred and minimum sizes upwards; update receives the content size and sets the
 * children's sizes and places. NaN stands for a percentage, constraint or explicit minimum that is
 * not given, so these are tested with isnan, never compared with 0.
 */
#include "toolkit/layout/layout.h"

#include "toolkit/container.h"

namespace sarvik {

// In child order, without nodes that are no components. The pointers own nothing, so the result is
// good only while the container keeps these children.
std::vector<Component*> inLayout(const Container& container) {
  std::vector<Component*> components;
  components.reserve(container.numChildren());
  for (const Ref<Node>& child : container.children().content)
    if (auto* component = dynamic_cast<Component*>(child.get()); component && component->includeInLayout())
      components.push_back(component);
  return components;
}

// Takes words of both directions, and any other word means left or top. Half a pixel is dropped:
// 15 free pixels centre at 7. Negative free space gives a negative offset, which is why callers
// that must not start before the edge clamp it.
double aligned(const QString& align, double free) {
  if (align == QLatin1String("center") || align == QLatin1String("middle")) return std::floor(free / 2);
  if (align == QLatin1String("right") || align == QLatin1String("bottom")) return free;
  return 0;
}

namespace {

struct Range {
  double least;
  double most;
  // The minimum wins where the two contradict each other: with least 50 and most 30, a size of 40
  // becomes 50.
  double limit(double size) const { return std::max(least, std::min(most, size)); }
};

// The two axes told apart once, so that each rule is written once.
struct Axis {
  bool vertical;
  bool isDivided = false;

  double preferred(const Component& c) const { return vertical ? c.preferredHeight() : c.preferredWidth(); }
  double percent(const Component& c) const { return vertical ? c.percentHeight() : c.percentWidth(); }
  double explicitSize(const Component& c) const { return vertical ? c.explicitHeight() : c.explicitWidth(); }
  double place(const Component& c) const { return vertical ? c.y() : c.x(); }
  // Of a component whose size follows its parent's. One that scrolls needs no room for all its content.
  Range range(const Component& c) const {
    constexpr double roomToScroll = 100;
    Range range = vertical ? Range{c.minHeight(), c.maxHeight()} : Range{c.minWidth(), c.maxWidth()};
    // A minimum set explicitly holds in every case; only a measured one may be lowered below. For
    // a scrolling container a measured minimum of 300 becomes 100, and in a divided box it becomes
    // 0.
    if (!std::isnan(vertical ? c.explicitMinHeight() : c.explicitMinWidth())) return range;
    if (isDivided)
      range.least = 0;
    else if (range.least > roomToScroll && scrolls(c))
      range.least = roomToScroll;
    return range;
  }
  bool scrolls(const Component& c) const {
    const auto* container = dynamic_cast<const Container*>(&c);
    return container && container->clipContent() &&
           (vertical ? container->verticalScrollPolicy() : container->horizontalScrollPolicy()) != u"off";
  }
  double of(QSizeF size) const { return vertical ? size.height() : size.width(); }
};

constexpr Axis horizontal{false}, vertical{true};

// The way back from main and cross direction to width and height; Axis::of is its counterpart.
QSizeF sized(const Axis& main, double along, double across) {
  return main.vertical ? QSizeF(across, along) : QSizeF(along, across);
}

// --- absolute ---

struct Constraints {
  // The distances to the left or top edge, to the right or bottom edge, and from the centre; NaN
  // where the style is not set.
  double near, far, center;

  Constraints(const Component& component, const Axis& axis)
      : near(component.number(axis.vertical ? "top"_n : "left"_n, unset)),
        far(component.number(axis.vertical ? "bottom"_n : "right"_n, unset)),
        center(component.number(axis.vertical ? "verticalCenter"_n : "horizontalCenter"_n, unset)) {}
  bool isStretched() const { return !std::isnan(near) && !std::isnan(far); }
};

struct Span {
  double start, size;
};

// Size and start are decided separately. The size comes from both edges, else from the percentage,
// else from the preferred size; the start from the near edge, the far edge, the centre, and last
// the component's own position. In 400 pixels, a child of 100 with only a far distance of 20
// starts at 280. A stretched child whose limits stop it from filling the span stays at the near
// edge.
Span placed(const Component& component, const Axis& axis, double available) {
  const Constraints at(component, axis);
  double size = axis.preferred(component);
  if (at.isStretched())
    size = axis.range(component).limit(available - at.near - at.far);
  else if (!std::isnan(axis.percent(component)))
    size = axis.range(component).limit(std::max(0.0, available) * axis.percent(component) / 100);
  if (!std::isnan(at.near)) return {at.near, size};
  if (!std::isnan(at.far)) return {available - at.far - size, size};
  if (!std::isnan(at.center)) return {std::round((available - size) / 2 + at.center), size};
  return {axis.place(component), size};
}

// How much room the parent must have for a component of this size, the reverse of placed.
double reach(const Component& component, const Axis& axis, double size) {
  const Constraints at(component, axis);
  if (std::isnan(at.near) && std::isnan(at.far) && std::isnan(at.center)) return axis.place(component) + size;
  // An offset from the centre counts twice, as the parent grows on both sides: size 100 with
  // offset 10 needs 120, where placed puts it from 20 to 120.
  if (!std::isnan(at.center)) return size + 2 * std::abs(at.center);
  return size + (std::isnan(at.near) ? 0 : at.near) + (std::isnan(at.far) ? 0 : at.far);
}

// Only a component whose size follows its parent's can go below its preferred size.
double leastSize(const Component& component, const Axis& axis) {
  const bool flexible = !std::isnan(axis.percent(component)) || Constraints(component, axis).isStretched();
  return flexible ? axis.range(component).least : axis.preferred(component);
}

}  // namespace

// The children overlap freely, so the largest reach in each direction decides, not a sum.
Layout::Measure AbsoluteLayout::measure(const Container& container) const {
  Measure result{{0, 0}, {0, 0}};
  for (const Component* child : inLayout(container)) {
    result.preferred = result.preferred.expandedTo({reach(*child, horizontal, horizontal.preferred(*child)),
                                                    reach(*child, vertical, vertical.preferred(*child))});
    result.minimum = result.minimum.expandedTo({reach(*child, horizontal, leastSize(*child, horizontal)),
                                                reach(*child, vertical, leastSize(*child, vertical))});
  }
  return result;
}

void AbsoluteLayout::update(Container& container, QSizeF content) const {
  for (Component* child : inLayout(container)) {
    const Span across = placed(*child, horizontal, content.width());
    Span down = placed(*child, vertical, content.height());
    child->setActualSize(across.size, down.size);
    // The baseline replaces the vertical start found above, but not the height. The size has to be
    // set before validating, because the text is placed within it. With a baseline style of 30 and
    // text 12 below the child's top, the child starts at 18.
    if (const double line = child->number("baseline"_n, unset); !std::isnan(line)) {
      child->validateNow();  // places its text
      if (!std::isnan(child->baselinePosition())) down.start = line - child->baselinePosition();
    }
    child->move(across.start, down.start);
  }
}

// --- box ---

Layout::Measure BoxLayout::measure(const Container& container) const {
  // isDivided stays false here, so the measured minimums of percent children count even for a
  // divided box, although update may make them smaller.
  const Axis main{vertical_}, cross{!vertical_};
  const auto children = inLayout(container);
  const double gap = container.number(vertical_ ? "verticalGap"_n : "horizontalGap"_n);
  double along = children.empty() ? 0 : gap * double(children.size() - 1), across = 0;
  double leastAlong = along, leastAcross = 0;
  for (const Component* child : children) {
    along += main.preferred(*child);
    across = std::max(across, cross.preferred(*child));
    // A percent child can be squeezed to its least size; any other keeps its preferred size even
    // in the minimum.
    leastAlong += std::isnan(main.percent(*child)) ? main.preferred(*child) : main.range(*child).least;
    leastAcross = std::max(
        leastAcross, std::isnan(cross.percent(*child)) ? cross.preferred(*child) : cross.range(*child).least);
  }
  return {sized(main, along, across), sized(main, leastAlong, leastAcross)};
}

namespace {

// What is left over by rounding one share goes to the next, so that edges are crisp and nothing is lost.
void shareWholePixels(const std::vector<double>& percents, std::vector<double>& sizes) {
  // Rounds the running total instead of each size: 10.4, 10.4 and 10.2 become 10, 11 and 10, which
  // still add up to 31. Children without a percentage are skipped and keep their size.
  double exact = 0, given = 0;
  for (size_t i = 0; i < sizes.size(); ++i) {
    if (std::isnan(percents[i])) continue;
    exact += sizes[i];
    sizes[i] = std::round(exact) - given;
    given += sizes[i];
  }
}

// In a divided box, the last child takes the rest when none has a percentage, and those that add up to less
// than 100 are all raised alike.
std::vector<double> percentsOf(const std::vector<Component*>& children, const Axis& axis) {
  std::vector<double> percents;
  percents.reserve(children.size());
  double sum = 0, count = 0;
  for (const Component* child : children) {
    percents.push_back(axis.percent(*child));
    if (std::isnan(percents.back())) continue;
    sum += percents.back();
    ++count;
  }
  if (!axis.isDivided || sum >= 100) return percents;
  // Needs at least one child, which update ensures by returning early for none. The last child's
  // NaN becomes 0 and the next line raises it to 100.
  if (count == 0) percents.back() = 0;
  // Percentages of 20 and 30 lack 50, so each gains 25 and they become 45 and 55. Rounding up can
  // bring the sum above 100, which share evens out by dividing by the total. NaN stays NaN, so
  // fixed children remain fixed.
  for (double& percent : percents) percent += std::ceil((100 - sum) / std::max(1.0, count));
  return percents;
}

// Percent children share what the others leave: in proportion when the percentages exceed 100 together, else
// each its percentage. A child at its limit is fixed and the rest shared again.
std::vector<double> share(const std::vector<Component*>& children, const Axis& axis, double available) {
  const std::vector<double> percents = percentsOf(children, axis);
  std::vector<double> sizes(children.size());
  std::vector<size_t> open;
  double rest = available, percentages = 0;
  for (size_t i = 0; i < children.size(); ++i) {
    const double percent = percents[i];
    if (std::isnan(percent))
      rest -= sizes[i] = axis.preferred(*children[i]);
    else {
      open.push_back(i);
      percentages += percent;
    }
  }
  rest = std::max(0.0, rest);
  // Makes the proportional rule in wantedBy yield true percentages. With 200 left and children of
  // 50 and 30 percent, rest becomes 160, and they get 160 * 50 / 80 = 100 and 60.
  if (percentages < 100) rest *= percentages / 100;
  // In a divided box nothing else can take the room that a collapsed panel has left.
  const auto wantedBy = [&](size_t i) {
    if (percentages > 0) return rest * percents[i] / percentages;
    return axis.isDivided ? rest / double(open.size()) : 0;
  };
  // Every round either fixes at least one child or ends the loop. Take 300 pixels for two children
  // of 50 percent, the first at most 100 wide: both want 150, the first is fixed at 100, and the
  // second then gets all of the remaining 200.
  while (!open.empty()) {
    double excess = 0;  // how much more than its share the children at their limits take together
    for (size_t i : open) {
      const double wanted = wantedBy(i);
      sizes[i] = axis.range(*children[i]).limit(wanted);
      excess += sizes[i] - wanted;
    }
    // Fix those that hit the limit which weighs more, and share again among the others.
    std::vector<size_t> left;
    double fixed = 0, fixedPercentages = 0;
    for (size_t i : open) {
      const double wanted = wantedBy(i);
      const double over = sizes[i] - wanted;
      // A positive excess means that minimums weigh more, so those children are fixed first; the
      // others may have hit their maximum only because the share was still too large. At an excess
      // of 0 both kinds balance and all of them are fixed.
      if (over != 0 && (excess == 0 || (over > 0) == (excess > 0))) {
        fixed += sizes[i];
        fixedPercentages += percents[i];
      } else
        left.push_back(i);
    }
    // Nobody was fixed, so the sizes from this round stand.
    if (left.size() == open.size()) break;
    rest = std::max(0.0, rest - fixed);
    percentages -= fixedPercentages;
    open = std::move(left);
  }
  shareWholePixels(percents, sizes);
  return sizes;
}

}  // namespace

void BoxLayout::update(Container& container, QSizeF content) const {
  const bool isDivided = sharing_ == Sharing::Divided;
  const Axis main{vertical_, isDivided}, cross{!vertical_, isDivided};
  const auto children = inLayout(container);
  if (children.empty()) return;
  const double gap = container.number(vertical_ ? "verticalGap"_n : "horizontalGap"_n);
  const QString alongAlign = container.text(vertical_ ? "verticalAlign"_n : "horizontalAlign"_n);
  const QString acrossAlign = container.text(vertical_ ? "horizontalAlign"_n : "verticalAlign"_n);
  const double gaps = gap * double(children.size() - 1), room = cross.of(content);
  const std::vector<double> sizes = share(children, main, main.of(content) - gaps);

  double used = gaps;
  for (double size : sizes) used += size;
  const QPointF origin(container.number("paddingLeft"_n), container.number("paddingTop"_n));
  // Children that need more than the room start at the edge and run over at the end, instead of
  // being shifted out at the start.
  double at = std::max(0.0, aligned(alongAlign, main.of(content) - used));
  for (size_t i = 0; i < children.size(); ++i) {
    Component& child = *children[i];
    const double percent = cross.percent(child);
    // Across the box the children do not compete, so each percentage is taken of the whole room
    // and capped at 100.
    const double across = std::isnan(percent)
                              ? cross.preferred(child)
                              : cross.range(child).limit(room * std::min(percent, 100.0) / 100);
    const QSizeF size = sized(main, sizes[i], across);
    child.setActualSize(size.width(), size.height());
    // Only a column honours the "left" style, as an indent added after the alignment.
    const double indent = vertical_ ? child.number("left"_n) : 0;
    const double offset = std::max(0.0, aligned(acrossAlign, room - across)) + indent;
    child.move(origin.x() + (vertical_ ? offset : at), origin.y() + (vertical_ ? at : offset));
    at += sizes[i] + gap;
  }
}

FittedView scaleToFit(const QString& mode, QSizeF view, QSizeF area, const QString& horizontalAlign,
                      const QString& verticalAlign) {
  FittedView fitted;
  // Written as a negation so that NaN is caught as well as 0 and negative sizes; the divisions
  // below need a real extent.
  if (!(view.width() > 0) || !(view.height() > 0)) return fitted;
  const double x = area.width() / view.width(), y = area.height() / view.height();
  if (mode == QLatin1String("fit")) {
    fitted.scaleX = x;
    fitted.scaleY = y;
  } else if (mode == QLatin1String("fitRatio"))
    fitted.scaleX = fitted.scaleY = std::min(x, y);
  else if (mode == QLatin1String("fitWidth"))
    fitted.scaleX = x;
  else if (mode == QLatin1String("fitHeight"))
    fitted.scaleY = y;
  // A view larger than the area has no free space and starts at 0, whatever the alignment.
  fitted.x = aligned(horizontalAlign, std::max(0.0, area.width() - view.width() * fitted.scaleX));
  fitted.y = aligned(verticalAlign, std::max(0.0, area.height() - view.height() * fitted.scaleY));
  return fitted;
}

}  // namespace sarvik
