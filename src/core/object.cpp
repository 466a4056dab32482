/*
 * Gives objects their members by name, their event listeners and the block that weak references to
 * them share. Beyond its count an object keeps all this in Extras, which is made at first use and
 * can outlive the object. A dispatch fixes the path through eventParent(), then runs deliver()
 * from the top down, at the target and back up; an announced change ends in such a dispatch or in
 * a shortcut past it. The list of captured types is shared by the whole process. Counts and lists
 * are changed without locks, so objects must stay on one thread.
 */
#include "core/object.h"

#include <QVarLengthArray>
#include <cassert>

#include "core/census.h"
#include "core/class_info.h"
#include "core/error.h"
#include "core/event.h"
#include "core/function.h"
#include "core/nesting.h"
#include "core/record.h"
#include "core/watched_members.h"
#include "core/weak_table.h"

#ifndef NDEBUG
#include <map>
#include <unordered_set>
#endif

namespace sarvik {

KV_REGISTER(Object, Object, "");

namespace {

size_t living = 0;
// High enough that references taken and dropped during destruction do not bring the count to 0 and
// start a second destroy().
constexpr uint32_t dying = 1u << 30;  // the count of an object while it is destroyed

#ifndef NDEBUG
std::unordered_set<const Object*>& livingObjects() {
  static auto& objects = *new std::unordered_set<const Object*>;
  return objects;
}
#endif

// Counts those that it is a member of.
struct Tally {
  static inline size_t count = 0;
  Tally() { ++count; }
  Tally(const Tally&) noexcept { ++count; }
  Tally& operator=(const Tally&) = default;
  ~Tally() { --count; }
};

struct Subscriber {
  Listener listener;
  int priority;
  bool capture;
  Tally tally{};
};

// The subscribers of one type, highest priority first. Those for the way down stand among the
// others and are told apart by their capture flag.
struct Listeners {
  Name type;
  std::vector<Subscriber> subscribers;
};

// Few types of event are ever heard on their way down. The others need not look at the objects above.
std::vector<Name>& capturedTypes() {
  // A type stays here for good, even when its last capturing listener has gone.
  static auto& types = *new std::vector<Name>;
  return types;
}

bool isCaptured(Name type) {
  return std::ranges::find(capturedTypes(), type) != capturedTypes().end();
}

}  // namespace

// Nearly every object is referred to weakly or heard; few have more than that. A change that runs through
// thousands of objects mostly waits for memory, so what it looks at is one block.
struct Object::Extras : detail::WeakBlock {
  struct Rare {
    std::vector<WeakTableBase*> tables;
    MemberMap members;
  };
  WatchedMembers* watched = nullptr;
  std::vector<Listeners> listeners;
  std::unique_ptr<Rare> rare;

  Rare& more() {
    if (!rare) rare = std::make_unique<Rare>();
    return *rare;
  }
  const Value* member(Name name) const { return rare ? rare->members.find(name) : nullptr; }

  Listeners* find(Name type) {
    for (Listeners& entry : listeners)
      if (entry.type == type) return &entry;
    return nullptr;
  }
};

Object::Object() {
  ++living;
#ifndef NDEBUG
  livingObjects().insert(this);
#endif
}

Object::~Object() {
  // An object that dies without destroy(), as on the stack or when a derived constructor throws,
  // still has the count of 1 it began with.
  assert((references_ == 1 || references_ == dying) && "a strong reference outlives its object");
  --living;
#ifndef NDEBUG
  livingObjects().erase(this);
#endif
  if (!extras_) return;
  extras_->object = nullptr;
  // The list is moved out first, so that a table that calls detach() meanwhile does not change
  // what the loop runs over.
  if (extras_->rare)
    for (auto tables = std::move(extras_->rare->tables); WeakTableBase * table : tables) table->forget(this);
  // The field is empty before the old contents are destroyed; releasing a member can run code that
  // comes back to this block.
  std::exchange(extras_->rare, {});
  std::exchange(extras_->listeners, {});
  // The object holds one of the references itself. With weak ones left, the block stays until the
  // last of them ends.
  if (--extras_->references == 0) delete extras_;
}

// Weak references end before the first destructor runs, so that nobody calls an object that is half gone.
void Object::destroy() {
  references_ = dying;  // references taken while it is destroyed come to nothing
  if (extras_) {
    extras_->object = nullptr;
    extras_->watched = nullptr;  // it knows this object only weakly, and could no longer say that it has gone
  }
  delete this;
}

Object::Extras& Object::extras() {
  // The count of 1 is the object's own. A block made during destruction points to no object, so a
  // weak reference taken then is empty from the start.
  if (!extras_) extras_ = new Extras{{references_ < dying ? this : nullptr, 1}};
  return *extras_;
}

WatchedMembers*& Object::watchedMembers() {
  return extras().watched;
}

detail::WeakBlock* detail::weakBlock(Object* object) {
  return &object->extras();
}

void detail::destroy(WeakBlock* block) {
  delete static_cast<Object::Extras*>(block);
}

void WeakTableBase::attach(Object* key) {
  key->extras().more().tables.push_back(this);
}
void WeakTableBase::detach(Object* key) {
  std::erase(key->extras().more().tables, this);
}

bool Object::isA(const ClassInfo& other) const {
  return classInfo().isA(other);
}

// --- members ---

bool Object::hasMember(Name name) const {
  const ClassInfo& info = classInfo();
  return info.property(name) || info.method(name) || (extras_ && extras_->member(name));
}

Value Object::get(Name name) const {
  const ClassInfo& info = classInfo();
  // A registered property hides a given member of the same name, and a given member hides a
  // method. A property that can only be written reads as undefined.
  if (const Property* property = info.property(name)) return property->read ? property->read(*this) : Value();
  if (extras_)
    if (const Value* value = extras_->member(name)) return *value;
  if (info.method(name)) return Value(make<BoundMethod>(const_cast<Object*>(this), name));
  return {};
}

bool Object::set(Name name, const Value& value) {
  const ClassInfo& info = classInfo();
  if (const Property* property = info.property(name)) {
    if (!property->write) return false;
    property->write(*this, value);
    return true;
  }
  if (!info.isDynamic()) return false;
  Value& member = extras().more().members[name];
  if (same(member, value)) return true;
  const Value old = std::exchange(member, value);
  // Listeners may change the members while they run, so the reference to the member is not used
  // from here on.
  announce(name, old, value);
  return true;
}

bool Object::remove(Name name) {
  return extras_ && extras_->rare && extras_->rare->members.remove(name);
}

std::vector<Name> Object::keys() const {
  std::vector<Name> names;
  if (extras_ && extras_->rare)
    for (const auto& [name, value] : extras_->rare->members) names.push_back(name);
  return names;
}

Value Object::call(Name name, const Arguments& arguments) {
  // Methods go before functions held as members here, while get() prefers the member.
  if (const Method* method = classInfo().method(name)) return method->call(*this, arguments);
  if (auto* function = get(name).as<Function>()) return Ref<Function>(function)->invoke(arguments);
  throw Error(QStringLiteral("%1 has no method %2").arg(describe(), name.text()));
}

// --- events ---

bool Object::isHeard() const {
  // Counts a listener of any type; announce() asks this to save the conversion of both values.
  return extras_ && !extras_->listeners.empty();
}

size_t census::listeners() {
  return Tally::count;
}

void Object::addEventListener(Name type, const Listener& listener, bool capture, int priority) {
  Extras& extras = this->extras();
  Listeners* entry = extras.find(type);
  if (!entry) entry = &extras.listeners.emplace_back(Listeners{type, {}});
  if (capture && !isCaptured(type)) capturedTypes().push_back(type);
  std::vector<Subscriber>& subscribers = entry->subscribers;
  std::erase_if(subscribers, [](const Subscriber& one) { return one.listener.isDead(); });
  int place = 0;
  for (const Subscriber& one : subscribers) {
    if (one.capture == capture && one.listener == listener) return;
    // Counts those that go before the new one. With priorities 10, 5, 5, 0 a new 5 gets place 3,
    // behind its equals. A duplicate returns above and keeps its old priority.
    place += one.priority >= priority;
  }
  subscribers.insert(subscribers.begin() + place, Subscriber{listener, priority, capture});
}

void Object::removeEventListener(Name type, const Listener& listener, bool capture) {
  Listeners* entry = extras_ ? extras_->find(type) : nullptr;
  if (!entry) return;
  std::erase_if(entry->subscribers, [&](const Subscriber& one) {
    return one.listener.isDead() || (one.capture == capture && one.listener == listener);
  });
  // isHeard() looks only at whether the list is empty, so types without subscribers must go.
  std::erase_if(extras_->listeners, [](const Listeners& one) { return one.subscribers.empty(); });
}

bool Object::hasEventListener(Name type) const {
  const Listeners* entry = extras_ ? extras_->find(type) : nullptr;
  if (!entry) return false;
  return std::ranges::any_of(entry->subscribers,
                             [](const Subscriber& one) { return !one.listener.isDead(); });
}

bool Object::willTrigger(Name type) const {
  for (const Object* object = this; object; object = object->eventParent())
    if (object->hasEventListener(type)) return true;
  return false;
}

void Object::deliver(Event& event, bool capturing) {
  if (references_ >= dying) return;  // it is being destroyed, perhaps by a listener that is half gone
  const Listeners* entry = extras_ ? extras_->find(event.type()) : nullptr;
  if (!entry) return;
  // A listener may add or remove others. Those added wait for the next event; one removed is still
  // called in this round unless it has died.
  const std::vector<Subscriber> subscribers = entry->subscribers;  // as they stand now
  const Nesting nesting(*this);
  if (nesting.isTooDeep()) return;
  for (const Subscriber& one : subscribers) {
    if (one.capture != capturing || one.listener.isDead()) continue;
    guard(this, [&] { one.listener(event); });
    if (event.stop_ == Event::Stop::Everything) return;
  }
}

bool Object::dispatchEvent(Event& event) {
  // A listener may drop the last reference to the object or the event; both are needed until the
  // end.
  const Ref<Object> self = this;
  const Ref<Event> kept = &event;
  event.begin(eventTarget());

  QVarLengthArray<Ref<Object>, 16> path;  // from the parent up, as it stands now
  const bool captured = isCaptured(event.type());
  if (captured || event.bubbles())
    for (Object* object = eventParent(); object; object = object->eventParent()) path.emplace_back(object);

  if (captured)
    for (auto above = path.rbegin(); above != path.rend() && event.stop_ == Event::Stop::Nothing; ++above) {
      event.arriveAt((*above)->eventTarget(), Event::Phase::Capturing);
      (*above)->deliver(event, true);
    }
  if (event.stop_ == Event::Stop::Nothing) {
    event.arriveAt(eventTarget(), Event::Phase::AtTarget);
    if (captured) deliver(event, true);
    // A stop short of Everything still lets the other listeners at the target run, but keeps the
    // event from bubbling.
    if (event.stop_ != Event::Stop::Everything) deliver(event, false);
  }
  if (event.bubbles())
    for (auto above = path.begin(); above != path.end() && event.stop_ == Event::Stop::Nothing; ++above) {
      event.arriveAt((*above)->eventTarget(), Event::Phase::Bubbling);
      (*above)->deliver(event, false);
    }
  event.arriveAt(nullptr, Event::Phase::None);
  return !event.isDefaultPrevented();
}

void Object::dispatch(Name type) {
  // The objects above matter only when the type is captured somewhere.
  if (isCaptured(type) ? willTrigger(type) : hasEventListener(type)) dispatchEvent(*make<Event>(type));
}

void Object::checkRegistered(Name property) const {
  if (!classInfo().isDynamic() && !hasMember(property))
    classInfo().refuse(QStringLiteral("announces '%1', which it has not registered").arg(property.text()));
}

void Object::announceChange(Name name, const Value& oldValue, const Value& newValue) {
  // A property with change events of its own sends those and no "propertyChange".
  const Property* property = classInfo().property(name);
  if (property && !property->changeEvents.empty()) {
    for (Name event : property->changeEvents) dispatch(event);
    return;
  }
  // Mostly nobody hears it, or only those who watch, and they need no event.
  if (!isCaptured("propertyChange"_n)) {
    const Listeners* entry = extras_ ? extras_->find("propertyChange"_n) : nullptr;
    if (!entry) return;
    // When the only subscriber is the watcher, it is told directly and no event is made. This
    // bypasses deliver(), so the nesting, the error guard and the reference to this object are
    // repeated here.
    if (WatchedMembers* watched = extras_->watched;
        watched && watched->isListening() && entry->subscribers.size() == 1) {
      const Nesting nesting(*this);
      if (!nesting.isTooDeep()) guard(Ref<Object>(this), [&] { watched->tell(name); });
      return;
    }
  }
  dispatchEvent(*make<PropertyChangeEvent>(this, name, oldValue, newValue));
}

// --- texts ---

QString Object::toText() const {
  const bool isPlain = &classInfo() == &Record::staticClass();  // what scripts and documents call "Object"
  return QStringLiteral("[object %1]").arg(isPlain ? QStringLiteral("Object") : classInfo().shortName());
}
Value Object::valueOf() const {
  return toText();
}
QString Object::describe() const {
  return classInfo().shortName();
}

size_t Object::liveCount() {
  return living;
}

QString Object::liveReport() {
#ifndef NDEBUG
  std::map<QString, int> counts;
  for (const Object* object : livingObjects()) ++counts[object->classInfo().shortName()];
  QStringList lines;
  for (const auto& [name, count] : counts) lines += QStringLiteral("%1 %2").arg(count).arg(name);
  return lines.join(QLatin1Char('\n'));
#else
  return QStringLiteral("%1 objects").arg(living);
#endif
}

}  // namespace sarvik
