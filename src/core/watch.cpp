/*
 * Carries changes of object members to callbacks. A watched member has one hub, which hears the
 * object's events, reads the new value and hands it to its entries. A single name goes straight to
 * its hub; a dotted path gets a chain of steps, rebuilt from the changed member downwards.
 * Subscriptions keep the hubs alive and hubs keep the WatchedMembers of their object, which refers
 * to the object weakly, so ending the last subscription takes the listeners down.
 */
#include "core/watch.h"

#include <QScopeGuard>
#include <list>

#include "core/class_info.h"
#include "core/error.h"
#include "core/event.h"
#include "core/watched_members.h"

namespace sarvik {

Subscription& Subscription::operator=(Subscription&& other) noexcept {
  if (this == &other) return *this;
  end();
  end_ = std::exchange(other.end_, nullptr);
  return *this;
}

// The function is taken out before it runs, so that a second end(), even from inside it, finds
// nothing to do.
void Subscription::end() {
  if (end_) std::exchange(end_, nullptr)();
}

// Hears the changes of one member of one object for all who watch it, and reads the value once for them all.
class PropertyHub : public Object {
 public:
  using Callback = std::function<void(const Value&)>;
  struct Entry {
    Callback callback;
    // Set in place of erasing while tell() runs, so that its iterators stay good.
    bool ended = false;
  };
  using Place = std::list<Entry>::iterator;

  // The hub of a member, made at its first watcher; none when the member never announces a change.
  static Ref<PropertyHub> find(Object* object, Name member);

  // Without events of its own the member announces itself by "propertyChange".
  PropertyHub(Ref<WatchedMembers> watched, Name member, std::vector<Name> events);
  ~PropertyHub() override;

  bool hasOwnEvents() const { return !events_.empty(); }

  Place add(Callback callback) { return entries_.insert(entries_.end(), {std::move(callback)}); }
  void remove(Place place);
  void tell();

 private:
  void changed(Event& event) {
    const auto* change = dynamic_cast<PropertyChangeEvent*>(&event);
    if (!change || change->property() == member_) tell();
  }

  Ref<WatchedMembers> watched_;
  Name member_;
  std::list<Entry> entries_;  // none goes while they are told
  uint32_t changes_ = 0;
  int telling_ = 0;
  bool hasEnded_ = false;
  std::vector<Name> events_;
};

void PropertyHub::remove(Place place) {
  if (telling_ > 0) {
    hasEnded_ = place->ended = true;
    return;
  }
  std::list<Entry> gone;  // its callback may hold other subscriptions of this hub
  gone.splice(gone.end(), entries_, place);
}

void PropertyHub::tell() {
  const Ref<Object> object = watched_->object();
  if (!object || entries_.empty()) return;
  // A callback may end the last subscription and with it this hub. Declared before the guard, the
  // reference outlives the guard's clean-up.
  const Ref<PropertyHub> self = this;
  const Place last = std::prev(entries_.end());  // who joins meanwhile has the value already
  ++telling_;
  // Rounds nest when a callback changes the member again. Only the outermost erases ended entries,
  // as the other rounds may still stand on them.
  const auto done = qScopeGuard([this] {
    if (--telling_ == 0 && std::exchange(hasEnded_, false))
      entries_.remove_if([](const Entry& entry) { return entry.ended; });
  });
  // Say the value becomes 1 and the second of three callbacks sets it to 2: the inner round tells
  // all three 2, and the outer one, change 1 against a count of 2, stops before the third gets the
  // old 1.
  const uint32_t change = ++changes_;
  const Value value = object->get(member_);
  for (Place entry = entries_.begin();; ++entry) {
    if (!entry->ended) guard(object, [&] { entry->callback(value); });
    if (entry == last || change != changes_) return;  // the rest have already heard of a later change
  }
}

Ref<WatchedMembers> WatchedMembers::of(Object& object) {
  if (WatchedMembers* known = object.watchedMembers()) return known;
  auto watched = make<WatchedMembers>(object);
  if (watched->object_) object.watchedMembers() = watched;
  return watched;
}

WatchedMembers::~WatchedMembers() {
  if (!object_) return;
  object_->watchedMembers() = nullptr;
  object_->removeEventListener("propertyChange"_n, Listener(this, &WatchedMembers::changed));
}

void WatchedMembers::listen() {
  if (std::exchange(isListening_, true)) return;
  object_->addEventListener("propertyChange"_n, Listener(this, &WatchedMembers::changed));
}

void WatchedMembers::changed(PropertyChangeEvent& event) {
  tell(event.property());
}

// A hub with events of its own hears them itself and could be told twice if it were told here.
void WatchedMembers::tell(Name member) {
  if (PropertyHub* found = hub(member); found && !found->hasOwnEvents()) found->tell();
}

PropertyHub* WatchedMembers::hub(Name member) const {
  for (const auto& [name, hub] : first_)
    if (name == member) return hub;
  if (!others_) return nullptr;
  const auto found = others_->find(member);
  return found == others_->end() ? nullptr : found->second;
}

void WatchedMembers::add(Name member, PropertyHub* hub) {
  // The first three members stand in the array, a fourth goes to the map, and a place freed in the
  // array is used again. The member must be new here, which find() makes sure of.
  if (first_.size() < first_.capacity()) return first_.append({member, hub});
  if (!others_) others_ = std::make_unique<std::unordered_map<Name, PropertyHub*>>();
  others_->emplace(member, hub);
}

// The member must have been added: when the array doesn't have it, the map is taken to exist.
void WatchedMembers::drop(Name member) {
  if (first_.removeIf([member](const auto& entry) { return entry.first == member; }) == 0)
    others_->erase(member);
}

Ref<PropertyHub> PropertyHub::find(Object* object, Name member) {
  const Property* property = object->classInfo().property(member);
  if (property && property->silent) return nullptr;
  Ref<WatchedMembers> watched = WatchedMembers::of(*object);
  if (PropertyHub* hub = watched->hub(member)) return hub;
  return make<PropertyHub>(std::move(watched), member,
                           property ? property->changeEvents : std::vector<Name>());
}

PropertyHub::PropertyHub(Ref<WatchedMembers> watched, Name member, std::vector<Name> events)
    : watched_(std::move(watched)), member_(member), events_(std::move(events)) {
  watched_->add(member_, this);
  if (events_.empty()) watched_->listen();
  for (Name event : events_)
    watched_->object()->addEventListener(event, Listener(this, &PropertyHub::changed));
}

PropertyHub::~PropertyHub() {
  watched_->drop(member_);
  if (Object* object = watched_->object())
    for (Name event : events_) object->removeEventListener(event, Listener(this, &PropertyHub::changed));
}

namespace {

// One step of a path: follows a member and, behind it, the rest of the path from the object found there.
class PathWatcher : public std::enable_shared_from_this<PathWatcher> {
 public:
  PathWatcher(std::vector<Name> path, PropertyHub::Callback callback)
      : path_(std::move(path)), callback_(std::move(callback)) {}

  // Drops the steps from this depth on and follows the path anew from the object. When b of
  // "a.b.c" changes, depth is 2: the steps of a and b stay, that of the old c goes. A shared_ptr
  // must own the watcher already, or the weak reference taken here is empty.
  void begin(Object* object, size_t depth = 0) {
    steps_.resize(depth);
    if (!object) return callback_(Value());
    steps_.push_back(std::make_unique<Step>());
    if (Ref<PropertyHub> hub = PropertyHub::find(object, path_[depth])) {
      Step& step = *steps_.back();
      // Weak, because the watcher owns the hub and the hub owns this callback. The lock keeps the
      // watcher alive if the callback ends its own subscription.
      step.place = hub->add([weak = weak_from_this(), depth](const Value& value) {
        if (auto self = weak.lock()) self->arrived(value, depth);
      });
      step.hub = std::move(hub);
    }
    arrived(object->get(path_[depth]), depth);
  }

 private:
  struct Step {
    Ref<PropertyHub> hub;
    PropertyHub::Place place;
    ~Step() {
      if (hub) hub->remove(place);
    }
  };

  void arrived(const Value& value, size_t depth) {
    if (depth + 1 == path_.size())
      callback_(value);
    else
      begin(value.object(), depth + 1);
  }

  std::vector<Name> path_;
  PropertyHub::Callback callback_;
  std::vector<std::unique_ptr<Step>> steps_;
};

// Nearly every path is one name, and needs nothing between the hub and the callback.
Subscription watchMember(Object& object, Name member, PropertyHub::Callback callback) {
  const Ref<PropertyHub> hub = PropertyHub::find(&object, member);
  if (!hub) {
    callback(object.get(member));
    return Subscription([] {});
  }
  const PropertyHub::Place place = hub->add(std::move(callback));
  Subscription subscription([hub, place] { hub->remove(place); });
  // Called where it stands in the list, since it was moved there. Should it throw, the
  // subscription takes the entry out again.
  place->callback(object.get(member));
  return subscription;
}

}  // namespace

Subscription watch(Object* object, const QString& path, std::function<void(const Value&)> callback) {
  if (!object) return {};
  if (!path.contains(QLatin1Char('.'))) return watchMember(*object, path, std::move(callback));
  std::vector<Name> names;
  for (const QString& name : path.split(QLatin1Char('.'))) names.emplace_back(name);
  auto watcher = std::make_shared<PathWatcher>(std::move(names), std::move(callback));
  watcher->begin(object);
  // The only lasting owner of the watcher: letting it go takes the entries of its steps out of
  // their hubs.
  return Subscription([watcher]() mutable { watcher.reset(); });
}

Subscription tie(Object* target, Name member, Object* source, const QString& path) {
  return watch(source, path, [target = WeakRef<Object>(target), member](const Value& value) {
    if (const Ref<Object> object = target.get()) object->set(member, value);
  });
}

}  // namespace sarvik
