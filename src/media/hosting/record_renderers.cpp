/*
 * Creates item renderers from a record's markup and tracks those in use. A refresh keeps the
 * renderers that still fit, discards the others, creates the missing ones step by step through
 * fill_, and finally gives changed rows to those that stayed. The caller learns of each step
 * through the callbacks in request_. These may run any code, so longer methods hold a reference to
 * this object and look at their state again.
 */
#include "media/hosting/record_renderers.h"

#include "dashboard/contracts/icomponent_container.h"
#include "dashboard/contracts/irepeater_child_renderer.h"
#include "dashboard/walks/parent_search.h"
#include "runtime/objects/list_items.h"
#include "toolkit/container.h"

namespace sarvik {

RecordRenderers::~RecordRenderers() {
  // A pending fill refers to this object and must not outlive it.
  fill_->cancel();
}

void RecordRenderers::setMarkup(const Value& markup) {
  markup_ = markup;
  if (factory_) factory_->setOwner(nullptr);
  const QString text = fromValue<QString>(markup);
  factory_ = text.isEmpty() ? nullptr : make<SarvikItemRendererClassFactory>(record_.get(), text);
  // Forgets the renderers without telling anybody; refreshItemRenderers therefore copies the list
  // first.
  tracked_.clear();
}

void RecordRenderers::takeOverValue() {
  // Brings the markup in line with the record's value, which may have been set without
  // setKvItemRenderer.
  if (record_) record_->setKvItemRenderer(record_->value());
}

void RecordRenderers::giveRow(const Value& renderer, const Value& row) {
  auto* child = renderer.as<IRepeaterChildRenderer>();
  if (!child) return;
  child->setRepeaterData(nullptr);
  child->setRepeaterChildData(row);
}

// --- one at a time ---

Ref<Object> RecordRenderers::createItemRenderer() {
  if (record_ && record_->hasType(u"ItemRendererEditor")) takeOverValue();
  // The extra reference keeps the factory alive if creating the renderer replaces factory_.
  const Ref<Object> renderer = factory_ ? Ref(factory_)->newInstance() : nullptr;
  if (renderer) tracked_.emplace_back(renderer);
  return renderer;
}

Ref<Object> RecordRenderers::getRendererForData(const Value& row) {
  takeOverValue();
  const Ref<Object> renderer = createItemRenderer();
  giveRow(renderer, row);
  return renderer;
}

void RecordRenderers::releaseItemRenderer(const Value& renderer) {
  std::erase_if(tracked_, [&](const Value& other) { return same(other, renderer); });
}

// --- one a row ---

void RecordRenderers::refreshItemRenderers(const Refresh& request) {
  if (!record_) return;
  const Ref<Object> self(this);
  const std::vector<Value> rows = itemsOf(record_->getBoundDataProvider());
  // An earlier fill works on outdated rows and would report to the former request.
  fill_->cancel();
  request_ = request;
  // takeOverValue empties tracked_ when the markup has changed. The copy lets the old renderers
  // still be reported as removed.
  const std::vector<Value> before = tracked_;
  takeOverValue();
  if (!factory_ || rows.empty()) {
    tracked_.clear();
    for (const Value& renderer : before) tell(request_.remove, {renderer});
    return;
  }

  // Put back so that discard can take them out one by one.
  tracked_ = before;
  for (const Value& renderer : before) {
    const auto* child = renderer.as<IRepeaterChildRenderer>();
    // Renderers of another factory were made from other markup and cannot be reused.
    if (!child || child->factory() != factory_.get()) discard(renderer);
  }
  while (tracked_.size() > rows.size()) discard(Value(tracked_.back()));
  // With 3 usable renderers and 2 rows the last one has just been discarded, and this finishes at
  // once. With 5 rows, the fill below makes 2 more first.
  if (tracked_.size() == rows.size()) return finish(rows);
  const auto completion = [this, rows](const Value& isComplete) {
    if (isComplete.toBoolean()) finish(rows);
  };
  fill_->start(this, completion, [this, rows] { return fillOne(rows); });
}

void RecordRenderers::discard(const Value& renderer) {
  // No longer tracked by the time the callback runs.
  releaseItemRenderer(renderer);
  tell(request_.remove, {renderer});
  if (factory_ && renderer.as<IRepeaterChildRenderer>()) factory_->release(renderer.object());
}

// None while work remains, else whether all rows have their renderer.
Value RecordRenderers::fillOne(const std::vector<Value>& rows) {
  const Ref<Object> self(this);
  // The markup may have been emptied between two steps.
  if (!factory_) return false;
  if (tracked_.size() >= rows.size()) return true;
  const Ref<Object> renderer = createItemRenderer();
  if (!renderer || tracked_.size() > rows.size()) return false;
  // The new renderer is already tracked, so the third one created gets rows[2].
  const Value& row = rows[tracked_.size() - 1];
  giveRow(renderer, row);
  tell(request_.add, {renderer, row});
  showLoading();
  return {};
}

void RecordRenderers::finish(const std::vector<Value>& rows) {
  const Ref<Object> self(this);
  // The bound is worked out anew each round, as a callback may shorten tracked_.
  for (size_t index = 0; index < std::min(tracked_.size(), rows.size()); ++index) {
    const Value renderer = tracked_[index];
    const auto* child = renderer.as<IRepeaterChildRenderer>();
    // A renderer that already has its row is left alone, and no callback is made for it.
    if (!child || same(child->repeaterChildData(), rows[index])) continue;
    giveRow(renderer, rows[index]);
    tell(request_.data, {renderer, rows[index]});
  }
  showLoading();
}

void RecordRenderers::tell(Ref<Function> callback, Arguments arguments) const {
  if (!callback || !record_) return;
  // The property's name comes first: remove gets name and renderer, add and data get the row as
  // well.
  arguments.insert(arguments.begin(), record_->name());
  callback->invoke(arguments);
}

void RecordRenderers::showLoading() {
  constexpr double lingering = 500;
  auto* wrapper = request_.showLoading && record_
                      ? findParentOfType<ISarvikComponentContainer>(record_->parent())
                      : nullptr;
  if (!wrapper) return;
  wrapper->showLoadingIndicator();
  // Each call restarts the wait, so a run of quick steps hides the indicator once, after the last.
  hiding_.cancel();
  hiding_ = after(lingering, dynamic_cast<Object*>(wrapper), [wrapper] { wrapper->hideLoadingIndicator(); });
}

void RecordRenderers::clear() {
  const Ref<Object> self(this);
  fill_->cancel();
  // The list is emptied first, so callbacks find nothing tracked and cannot disturb the loop.
  for (const Value& renderer : std::exchange(tracked_, {})) {
    tell(request_.remove, {renderer});
    auto* node = renderer.as<Node>();
    if (!node || !node->parent()) continue;
    if (node->isChrome())
      node->parent()->removeChrome(node);
    else if (auto* container = dynamic_cast<Container*>(node->parent()))
      container->removeChild(node);
  }
  // Dropped last, because the loop still needs its remove callback.
  request_ = {};
}

}  // namespace sarvik
