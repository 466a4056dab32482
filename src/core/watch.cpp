#include "core/watch.h"

#include <QVarLengthArray>

#include "core/class_info.h"
#include "core/error.h"
#include "core/event.h"
#include "core/weak_table.h"

namespace sarvik {

Subscription& Subscription::operator=(Subscription&& other) noexcept {
  if (this == &other) return *this;
  end();
  end_ = std::exchange(other.end_, nullptr);
  return *this;
}

void Subscription::end() {
  if (end_) std::exchange(end_, nullptr)();
}

// The hubs of one object. It hears "propertyChange" once for them all and tells only the hub that is meant.
class WatchedMembers : public Object {
 public:
  static Ref<WatchedMembers> of(Object& object);
  explicit WatchedMembers(Object& object) : object_(&object) {}
  ~WatchedMembers() override;

  Object* object() const { return object_; }
  void listen() { object_->addEventListener("propertyChange"_n, Listener(this, &WatchedMembers::changed)); }

  QHash<Name, PropertyHub*> hubs;

 private:
  static WeakTable<WatchedMembers*>& table() {
    static auto& watched = *new WeakTable<WatchedMembers*>;
    return watched;
  }
  void changed(PropertyChangeEvent& event);

  WeakRef<Object> object_;
};

// Hears the changes of one member of one object for all who watch it, and reads the value once for them all.
class PropertyHub : public Object {
 public:
  using Callback = std::function<void(const Value&)>;

  // The hub of a member, made at its first watcher; none when the member never announces a change.
  static Ref<PropertyHub> find(Object* object, Name member);

  // Without events of its own the member announces itself by "propertyChange".
  PropertyHub(Ref<WatchedMembers> watched, Name member, std::vector<Name> events);
  ~PropertyHub() override;

  bool hasOwnEvents() const { return !events_.empty(); }

  uint64_t add(Callback callback) {
    callbacks_.push_back(std::make_shared<Entry>(Entry{++lastId_, std::move(callback)}));
    return lastId_;
  }
  void tellNewest(const Object& object) {
    const std::shared_ptr<Entry> entry = callbacks_.back();
    entry->callback(object.get(member_));
  }
  void remove(uint64_t id) {
    auto found = std::ranges::lower_bound(callbacks_, id, {}, [](const auto& entry) { return entry->id; });
    if (found == callbacks_.end() || (*found)->id != id) return;
    (*found)->ended = true;
    if (++ended_ <= callbacks_.size() / 2) return;  // taking each out by itself would take for ever
    std::erase_if(callbacks_, [](const auto& entry) { return entry->ended; });
    ended_ = 0;
  }

 private:
  struct Entry {
    uint64_t id;
    Callback callback;
    bool ended = false;
  };
  friend class WatchedMembers;

  void changed(Event& event) {
    if (auto* change = dynamic_cast<PropertyChangeEvent*>(&event); change && change->property() != member_)
      return;
    const Ref<Object> object = watched_->object();
    if (!object) return;
    const Ref<PropertyHub> self = this;
    const Value value = object->get(member_);
    const QVarLengthArray<std::shared_ptr<Entry>, 4> callbacks(callbacks_.begin(), callbacks_.end());
    for (const auto& entry : callbacks)
      if (!entry->ended) guard(object, [&] { entry->callback(value); });
  }

  Ref<WatchedMembers> watched_;
  Name member_;
  std::vector<Name> events_;
  std::vector<std::shared_ptr<Entry>> callbacks_;  // in order of id
  size_t ended_ = 0;
  uint64_t lastId_ = 0;
};

Ref<WatchedMembers> WatchedMembers::of(Object& object) {
  WatchedMembers*& known = table()[&object];
  if (known) return known;
  auto watched = make<WatchedMembers>(object);
  known = watched;
  return watched;
}

WatchedMembers::~WatchedMembers() {
  if (!object_) return;
  object_->removeEventListener("propertyChange"_n, Listener(this, &WatchedMembers::changed));
  table().remove(object_);
}

void WatchedMembers::changed(PropertyChangeEvent& event) {
  if (PropertyHub* hub = hubs.value(event.property()); hub && !hub->hasOwnEvents()) hub->changed(event);
}

Ref<PropertyHub> PropertyHub::find(Object* object, Name member) {
  const Property* property = object->classInfo().property(member);
  if (property && property->silent) return nullptr;
  Ref<WatchedMembers> watched = WatchedMembers::of(*object);
  if (PropertyHub* hub = watched->hubs.value(member)) return hub;
  return make<PropertyHub>(std::move(watched), member,
                           property ? property->changeEvents : std::vector<Name>());
}

PropertyHub::PropertyHub(Ref<WatchedMembers> watched, Name member, std::vector<Name> events)
    : watched_(std::move(watched)), member_(member), events_(std::move(events)) {
  watched_->hubs.insert(member_, this);
  if (events_.empty()) watched_->listen();
  for (Name event : events_)
    watched_->object()->addEventListener(event, Listener(this, &PropertyHub::changed));
}

PropertyHub::~PropertyHub() {
  watched_->hubs.remove(member_);
  if (Object* object = watched_->object())
    for (Name event : events_) object->removeEventListener(event, Listener(this, &PropertyHub::changed));
}

namespace {

// One step of a path: follows a member and, behind it, the rest of the path from the object found there.
class PathWatcher : public std::enable_shared_from_this<PathWatcher> {
 public:
  PathWatcher(std::vector<Name> path, PropertyHub::Callback callback)
      : path_(std::move(path)), callback_(std::move(callback)) {}

  void begin(Object* object, size_t depth = 0) {
    steps_.resize(depth);
    if (!object) return callback_(Value());
    steps_.push_back(std::make_unique<Step>());
    if (Ref<PropertyHub> hub = PropertyHub::find(object, path_[depth])) {
      Step& step = *steps_.back();
      step.id = hub->add([weak = weak_from_this(), depth](const Value& value) {
        if (auto self = weak.lock()) self->arrived(value, depth);
      });
      step.hub = std::move(hub);
    }
    arrived(object->get(path_[depth]), depth);
  }

 private:
  struct Step {
    Ref<PropertyHub> hub;
    uint64_t id = 0;
    ~Step() {
      if (hub) hub->remove(id);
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
  Subscription subscription([hub, id = hub->add(std::move(callback))] { hub->remove(id); });
  hub->tellNewest(object);
  return subscription;
}

}  // namespace

Subscription watch(Object* object, const QString& path, std::function<void(const Value&)> callback) {
  if (!object) return {};
  std::vector<Name> names;
  for (const QString& name : path.split(QLatin1Char('.'))) names.emplace_back(name);
  if (names.size() == 1) return watchMember(*object, names.front(), std::move(callback));
  auto watcher = std::make_shared<PathWatcher>(std::move(names), std::move(callback));
  watcher->begin(object);
  return Subscription([watcher]() mutable { watcher.reset(); });
}

Subscription tie(Object* target, Name member, Object* source, const QString& path) {
  return watch(source, path, [target = WeakRef<Object>(target), member](const Value& value) {
    if (const Ref<Object> object = target.get()) object->set(member, value);
  });
}

}  // namespace sarvik
