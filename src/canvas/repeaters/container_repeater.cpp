/*
 * Fills a container with one renderer for each row of its data. refresh() throws out or gives back
 * the children it can't use, then starts a thread whose steps each build one missing renderer
 * through the factory; complete() ends both the long and the short way and hands out the rows. A
 * refresh can come at any time, so it stops the running thread first, and each step reads the
 * rows, holder and factory anew. A failed build is remembered until setMarkup() brings other
 * markup.
 */
#include "canvas/repeaters/container_repeater.h"

#include "canvas/machinery/built_content.h"
#include "canvas/machinery/group_machinery.h"
#include "core/error.h"
#include "dashboard/contracts/irepeater_child_renderer.h"
#include "runtime/settings/settings.h"
#include "runtime/timing/time_tracer.h"
#include "sheets/repeating/ieditable_repeater_data.h"
#include "toolkit/controls/progress/loading_animation.h"

namespace sarvik {

namespace {

constexpr double indicatorLingers = 500;  // milliseconds
constexpr double buildingTime = 12;       // of each frame; laying out and painting what was built come on top
// Holds for one list as well as for the product over nested repeaters.
constexpr int mostRows = 100'000;

void giveRow(Node* node, ObservableList& rows, int index) {
  auto* renderer = dynamic_cast<IRepeaterChildRenderer*>(node);
  if (!renderer) return;
  // Null when the list is not editable repeater data; the row is set all the same.
  renderer->setRepeaterData(dynamic_cast<IEditableRepeaterData*>(&rows));
  renderer->setRepeaterChildData(rows.getItemAt(index));
}

bool showsRow(const Node* node, const Value& row) {
  const auto* renderer = dynamic_cast<const IRepeaterChildRenderer*>(node);
  return renderer && same(renderer->repeaterChildData(), row);
}

// Every row of a repeater above holds a repeater like this one.
double rowsInAll(const Container& container, int rowCount) {
  // With 200 rows here and 1,000 in a repeater above, the count is 200,000 and over the limit. A
  // double holds products that would overflow an int.
  double count = rowCount;
  for (const Node* above = container.parent(); above; above = above->parent()) {
    const auto* repeater = dynamic_cast<const GroupMachinery*>(above);
    const auto* holder = dynamic_cast<const Container*>(above);
    if (!repeater || !holder || !repeater->kvItemRenderer().toBoolean()) continue;
    if (const auto* rows = holder->data().as<ObservableList>()) count *= rows->length();
  }
  return count;
}

QString tooManyRows(double count) {
  return QStringLiteral("Too many rows to repeat: ") + Value(count).toText();
}

void traceRepeater(const char* state, int rowCount) {
  TimeTracer::instance().trace0(
      QStringLiteral("Repeater thread %1. data.length = %2").arg(state).arg(rowCount));
}

}  // namespace

Ref<ObservableList> ContainerRepeater::rows() const {
  return container_.data().as<ObservableList>();
}

void ContainerRepeater::setMarkup(const QString& markup) {
  // Without an owner the old factory gives up its cached renderers. Those still in the container
  // go in refresh(), as they name another factory.
  if (factory_) factory_->setOwner(nullptr);
  factory_ = markup.isEmpty() ? nullptr : make<SarvikItemRendererClassFactory>(&container_, markup);
  hasFailed_ = false;
  refresh();
}

void ContainerRepeater::stop() {
  // The member is emptied before cancel() runs, so isRefreshing() is already false for whatever
  // that calls.
  if (thread_) std::exchange(thread_, nullptr)->cancel();
}

// --- a refresh ---

void ContainerRepeater::refresh() {
  stop();
  const Ref<Container> holder = machinery_.repeaterContainer();
  const Ref<ObservableList> rows = this->rows();
  if (!holder) return;
  if (!factory_ || !rows) return holder->removeAllChildren();

  if (rows->length() > mostRows) {
    reportError(&container_, tooManyRows(rows->length()));
    return holder->removeAllChildren();
  }

  // Foreign children go first: what releaseSurplus() then counts and hands to the factory is the
  // factory's own. Only after both does the number of children tell how many are reused.
  removeForeignChildren(*holder);
  releaseSurplus(*holder, rows->length());
  reused_ = holder->numChildren();
  // Nothing is built when enough renderers are there, the markup has failed before or the
  // machinery is clean, but those present still get their rows.
  if (holder->numChildren() >= rows->length() || hasFailed_ || machinery_.isClean()) return complete();

  traceRepeater("started", rows->length());
  thread_ = make<OrvaltThread>();
  thread_->setTimeLimit(buildingTime);
  // The step answers with an empty Value while there is more to build and with true at the end,
  // upon which complete() follows.
  thread_->start(
      this, [this](const Value&) { complete(); },
      [this] { return addNextRenderer() ? Value() : Value(true); });
}

void ContainerRepeater::removeForeignChildren(Container& holder) {
  // Backwards, so that a removal does not shift the children still to be looked at.
  for (int index = holder.numChildren(); index-- > 0;) {
    const auto* renderer = dynamic_cast<IRepeaterChildRenderer*>(holder.getChildAt(index));
    if (!renderer || renderer->factory() != factory_) holder.removeChildAt(index);
  }
}

void ContainerRepeater::releaseSurplus(Container& holder, int rowCount) {
  // With 8 children and 5 rows, those at 7, 6 and 5 go.
  for (int index = holder.numChildren(); index-- > std::max(rowCount, 0);) {
    // Keeps the child alive between leaving the holder and entering the cache.
    const Ref<Node> child = holder.getChildAt(index);
    holder.removeChild(child);
    if (auto* renderer = dynamic_cast<IRepeaterChildRenderer*>(child.get())) {
      // A renderer waiting in the cache must not hold on to rows that are no longer shown.
      renderer->setRepeaterData(nullptr);
      renderer->setRepeaterChildData(nullptr);
    }
    machinery_.rendererReleased(*child);
    factory_->release(child);
  }
}

// False when there is nothing more to do.
bool ContainerRepeater::addNextRenderer() {
  // The container owns this repeater, so holding it keeps both alive while a renderer is built.
  const Ref<Container> kept = &container_, holder = machinery_.repeaterContainer();
  const Ref<ObservableList> rows = this->rows();
  if (!factory_ || !holder || !rows || holder->numChildren() >= rows->length()) return false;
  // Each renderer would build this repeater again inside itself, without end.
  if (const Ref<Object> outer = endlessBuilderAbove(container_, factory_->kvml())) {
    giveUp(*outer, QStringLiteral("The item renderer holds itself"));
    return false;
  }
  // Unlike giveUp() this does not set hasFailed_, because fewer rows can make the same markup work
  // at the next refresh.
  if (const double count = rowsInAll(container_, rows->length()); count > mostRows) {
    hideLoadingIndicator();
    reportError(&container_, tooManyRows(count));
    return false;
  }
  // Held locally, as factory_ may be replaced while the instance is being built.
  const Ref<SarvikItemRendererClassFactory> factory = factory_;
  const Ref<Node> renderer = dynamic_cast<Node*>(factory->newInstance().get());
  if (!renderer) {
    giveUp(container_,
           (QStringLiteral("The item renderer builds nothing. ") + factory->buildError()).trimmed());
    return false;
  }
  // The number of children is the index of the row to come: with 3 in place it is row 3. The row
  // is set before the renderer enters the holder.
  giveRow(renderer, *rows, holder->numChildren());
  holder->addChild(renderer);
  showLoadingIndicator();
  // After a refusal the number of children has not grown, and going on would build for the same
  // row forever.
  return renderer->parent();  // a container may refuse a child
}

void ContainerRepeater::giveUp(const Object& culprit, const QString& reason) {
  hasFailed_ = true;
  hideLoadingIndicator();
  reportError(&culprit, reason);
}

void ContainerRepeater::complete() {
  thread_ = nullptr;
  const Ref<Container> kept = &container_, holder = machinery_.repeaterContainer();
  const Ref<ObservableList> rows = this->rows();
  const int rowCount = rows ? rows->length() : 0;
  // Rows and children may differ in number by now, so only places that have both are visited.
  const int shown = holder ? std::min(rowCount, holder->numChildren()) : 0;
  for (int index = 0; index < shown; ++index) {
    Node* child = holder->getChildAt(index);
    // With reused_ at 4, the first four always get their rows, while later ones were built with
    // theirs and get another only if the list has changed meanwhile.
    if (index < reused_ || !showsRow(child, rows->getItemAt(index))) giveRow(child, *rows, index);
  }
  if (shown > 0 && !hasFailed_) showLoadingIndicator();
  traceRepeater("end", rowCount);
  machinery_.rowsShown();
}

// --- the busy indicator ---

void ContainerRepeater::showLoadingIndicator() {
  if (!machinery_.showIndicator()) return;
  if (!indicator_) indicator_ = startLoadingAnimation(container_, SarvikSettings::loadingAnimationClass);
  if (!indicator_) return;
  // Each call starts the wait over, so the indicator stays while renderers keep coming.
  hiding_.cancel();
  hiding_ = after(indicatorLingers, this, [this] { hideLoadingIndicator(); });
  indicator_->setX(container_.ownSize().width() / 2);
  indicator_->setY(container_.ownSize().height() / 2);
}

void ContainerRepeater::hideLoadingIndicator() {
  hiding_.cancel();
  endLoadingAnimation(container_, std::exchange(indicator_, nullptr));
}

}  // namespace sarvik
