/*
 * Makes declared bindings once both of their ends exist, and parks the others in waiting_ under a
 * growing place. When the document reports a new id, idWritten() notes it and starts a delay,
 * after which update() retries the bindings that await one of the noted ids. Bindings that are
 * ended here may have left objects in their targets; they are gathered in leftObjects_ until
 * clear() hands them to its caller, who takes the objects back.
 */
#include "kvml/bindings/document_bindings.h"

#include "core/class_info.h"
#include "core/error.h"
#include "core/frames.h"
#include "kvml/bindings/binding_registry.h"

namespace sarvik {

KV_REGISTER(DocumentBindings, Object, "");

DocumentBindings::DocumentBindings(InternalDocument& document) : document_(&document) {
  document.setObserver([this](const QString& id) { idWritten(id); });
}

DocumentBindings::~DocumentBindings() {
  // No setter may run while the stage is half destroyed.
  if (const auto ended = clear(); !ended.empty())
    callLater(nullptr, [ended] {
      for (const auto& binding : ended) binding->takeBackObject();
    });
  // The observer captures this, and the document may outlive it.
  if (document_) document_->setObserver({});
}

void DocumentBindings::make(const std::vector<Ref<BindingDescriptor>>& bindings) {
  for (const auto& binding : bindings) make(*binding);
  settle(bindings);
}

void DocumentBindings::make(BindingDescriptor& binding) {
  // One that names no source is never made, but saving keeps what its author wrote.
  if (!tryMake(binding) && !binding.sourceObjectId().isEmpty()) wait(binding);
}

void DocumentBindings::settle(const std::vector<Ref<BindingDescriptor>>& bindings) {
  // This waits until the whole list has been tried, as a later binding may still name a made-up id
  // as its source.
  for (const auto& binding : bindings) dropMadeUpId(*binding);
}

bool DocumentBindings::tryMake(BindingDescriptor& binding) {
  const Ref<Object> target = binding.carrier();
  const Value* sourceEntry = document_->find(binding.sourceObjectId());
  if (!target || !sourceEntry) {
    binding.enter(target, nullptr);  // saving must find it while it waits
    return false;
  }
  // A copy, since the pointer leads into the document's entry, which dies if the id is written
  // again or erased while the binding starts to work.
  const Value source = *sourceEntry;
  if (source.isSimple())
    throw Error(
        QStringLiteral("'%1': Binding to a primitive type is not supported").arg(binding.expression()));
  // Listed before follow() runs, so that clear() still reaches the target if that throws.
  targets_[target];
  binding.enter(target, source.object());
  binding.follow(target, source);
  return true;
}

void DocumentBindings::wait(BindingDescriptor& binding) {
  const Place place = ++lastPlace_;
  waiting_.emplace(place, &binding);
  // Filed under both ids, so either one wakes it: a binding at place 3 from "data" to "box" puts 3
  // into both sets.
  awaited_[binding.targetObjectId()].insert(place);
  awaited_[binding.sourceObjectId()].insert(place);
  binding.wait(Subscription([this, place] { stopWaiting(place); }));
}

void DocumentBindings::stopWaiting(Place place) {
  // The place must still be in waiting_, because an empty node has no mapped().
  const Ref<BindingDescriptor> binding = waiting_.extract(place).mapped();
  for (const QString& id : {binding->targetObjectId(), binding->sourceObjectId()}) {
    awaited_[id].erase(place);
    if (awaited_[id].empty()) awaited_.remove(id);
  }
}

void DocumentBindings::idWritten(const QString& id) {
  // Nothing needs to be noted now: a binding that comes later looks in the document before it
  // waits.
  if (waiting_.empty()) return;
  written_.insert(id);
  pending_.cancel();
  // Each id starts the delay anew: ids at 0, 60 and 120 ms lead to one update at 220 ms.
  pending_ = after(settleTime, this, [this] { update(); });
}

void DocumentBindings::update() {
  pending_.cancel();
  // The set removes duplicates and keeps the waiting order: places {2, 5} for one id and {1, 5}
  // for another are tried as 1, 2, 5.
  std::set<Place> woken;
  for (const QString& id : std::exchange(written_, {}))
    if (const auto places = awaited_.constFind(id); places != awaited_.constEnd())
      woken.insert(places->begin(), places->end());
  for (Place place : woken) {
    const auto found = waiting_.find(place);
    if (found == waiting_.end()) continue;  // ended or made by what another one wrote
    const Ref<BindingDescriptor> binding = found->second;
    bool isMade = false;
    // A binding that throws is ended, not kept for the next id.
    if (!guard(this, [&] { isMade = tryMake(*binding); })) binding->end();
    if (isMade) dropMadeUpId(*binding);
  }
}

std::vector<Ref<BindingHandle>> DocumentBindings::clear() {
  pending_.cancel();
  written_.clear();
  while (!waiting_.empty()) waiting_.begin()->second->end();
  BindingRegistry::Handles ended = std::exchange(leftObjects_, {});
  for (const auto& target : targets_.keys()) BindingRegistry::declared().endBindingsOf(target, ended);
  targets_.clear();
  return ended;
}

void DocumentBindings::endBindingsOf(const Object* target) {
  // Looking through the list just when it is full spreads the cost over many calls and keeps it
  // from growing with bindings that have nothing left to take back.
  if (leftObjects_.size() == leftObjects_.capacity())
    std::erase_if(leftObjects_, [](const auto& binding) { return !binding->hasLeftObject(); });
  BindingRegistry::declared().endBindingsOf(target, leftObjects_);
  BindingRegistry::codeMade().endBindingsOf(target, leftObjects_);
}

void DocumentBindings::adopt(DocumentBindings& other) {
  for (const auto& target : other.targets_.keys()) targets_[target];
  other.targets_.clear();
  // Copied out first, because making or parking a binding here can remove it from other.waiting_.
  // The copy keeps their order.
  std::vector<Ref<BindingDescriptor>> waiting;
  for (const auto& [place, binding] : other.waiting_) waiting.push_back(binding);
  for (const auto& binding : waiting)
    if (!guard(this, [&] {
          if (!tryMake(*binding)) wait(*binding);
        }))
      binding->end();
}

void DocumentBindings::dropMadeUpId(const BindingDescriptor& binding) {
  // An id that another binding still waits for stays until that one is made.
  if (!binding.isTargetIdDeclared() && !isAwaited(binding.targetObjectId()))
    document_->erase(binding.targetObjectId());
}

}  // namespace sarvik
