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

// Hears the changes of one member of one object for all who watch it, and reads the value once for them all.
class PropertyHub : public Object {
 public:
  using Callback = std::function<void(const Value&)>;

  // The hub of a member, made at its first watcher; none when the member never announces a change.
  static Ref<PropertyHub> find(Object* object, Name member);

  PropertyHub(Object* object, Name member, std::vector<Name> events)
      : object_(object), member_(member), events_(std::move(events)) {
    for (Name event : events_) object->addEventListener(event, Listener(this, &PropertyHub::changed));
  }
  ~PropertyHub() override;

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
  using Hubs = std::vector<std::pair<Name, PropertyHub*>>;
  static WeakTable<Hubs>& table() {
    static auto& hubs = *new WeakTable<Hubs>;
    return hubs;
  }

  void changed(Event& event) {
    if (auto* change = dynamic_cast<PropertyChangeEvent*>(&event); change && change->property() != member_)
      return;
    const Ref<Object> object = object_.get();
    if (!object) return;
    const Ref<PropertyHub> self = this;
    const Value value = object->get(member_);
    const QVarLengthArray<std::shared_ptr<Entry>, 4> callbacks(callbacks_.begin(), callbacks_.end());
    for (const auto& entry : callbacks)
      if (!entry->ended) guard(object, [&] { entry->callback(value); });
  }

  WeakRef<Object> object_;
  Name member_;
  std::vector<Name> events_;
  std::vector<std::shared_ptr<Entry>> callbacks_;  // in order of id
  size_t ended_ = 0;
  uint64_t lastId_ = 0;
};

Ref<PropertyHub> PropertyHub::find(Object* object, Name member) {
  if (Hubs* hubs = table().find(object))
    for (const auto& [name, hub] : *hubs)
      if (name == member) return hub;
  const Property* property = object->classInfo().property(member);
  if (property && property->silent) return nullptr;
  std::vector<Name> events = property ? property->changeEvents : std::vector<Name>();
  if (events.empty()) events = {"propertyChange"_n};
  auto hub = make<PropertyHub>(object, member, std::move(events));
  table()[object].emplace_back(member, hub);
  return hub;
}

PropertyHub::~PropertyHub() {
  Object* object = object_.get();
  if (!object) return;
  for (Name event : events_) object->removeEventListener(event, Listener(this, &PropertyHub::changed));
  if (Hubs* hubs = table().find(object)) {
    std::erase_if(*hubs, [this](const auto& entry) { return entry.second == this; });
    if (hubs->empty()) table().remove(object);
  }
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
