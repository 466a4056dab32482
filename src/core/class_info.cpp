/*
 * Stores what classes register about themselves and answers questions about a class together with
 * its bases. Registration fills the lists of each ClassInfo; the first lookup by name calls
 * members(), which walks the chain of bases once and caches merged tables. These tables point into
 * the lists, so nothing may be added to a class or its bases after that.
 */
#include "core/class_info.h"

#include <unordered_map>

namespace sarvik {

struct ClassInfo::Members {
  std::unordered_map<Name, const Property*> properties;
  std::unordered_map<Name, const Method*> methods;
  std::unordered_map<Name, const StyleInfo*> styles;
  std::unordered_map<Name, bool> events;
  std::unordered_map<Name, bool> effects;
  std::vector<const Property*> ordered;
  std::vector<const ClassInfo*> kinds;  // itself, its bases and all their interfaces
};

namespace {
std::vector<ClassInfo*>& registeredClasses() {
  // Made at first use, because registrations run in static initialisers whose order across source
  // files is not fixed. It is never deleted, so it also outlasts the destruction of statics.
  static auto& classes = *new std::vector<ClassInfo*>;
  return classes;
}

template <class Key, class T>
const T* lookUp(const std::unordered_map<Key, const T*>& map, Key key) {
  auto found = map.find(key);
  return found == map.end() ? nullptr : found->second;
}

template <class Member>
auto findNamed(std::vector<Member>& members, Name name) {
  return std::ranges::find(members, name, &Member::name);
}
}  // namespace

void ClassInfo::refuse(const QString& mistake) const {
  // qFatal() ends the program, so callers go on as if the mistake had not occurred.
  qFatal("Class %s %s", qUtf8Printable(shortName_), qUtf8Printable(mistake));
}

void ClassInfo::enter(const char* package, const char* name) {
  package_ = QString::fromUtf8(package);
  shortName_ = QString::fromUtf8(name);
  registeredClasses().push_back(this);
}

bool ClassInfo::enterInterface(ClassInfo& info, const char* package, const char* name) {
  info.enter(package, name);
  info.interface_ = true;
  // An interface has no ClassBuilder whose destructor would set this, and members() refuses a
  // class without it.
  info.whole_ = true;
  return true;
}

Property& ClassInfo::addProperty(const char* name) {
  if (findNamed(properties_, name) != properties_.end())
    refuse(QStringLiteral("registers the property '%1' twice").arg(name));
  // The reference is good only until the next property is added or moved, since the vector may
  // then shift its elements.
  return properties_.emplace_back(Property{.name = name, .owner = this});
}

void ClassInfo::moveToEnd(Name property) {
  const auto found = findNamed(properties_, property);
  if (found == properties_.end()) refuse(QStringLiteral("has no member '%1'").arg(property.text()));
  // Moves one property and keeps the order of the rest: a, b, c becomes a, c, b for "b". The
  // builder's calls about the last property then apply to it.
  std::rotate(found, found + 1, properties_.end());
}

void ClassInfo::addMethod(Method method) {
  if (findNamed(methods_, method.name) != methods_.end())
    refuse(QStringLiteral("registers the method '%1' twice").arg(method.name.text()));
  methods_.push_back(std::move(method));
}

void ClassInfo::addStyle(StyleInfo style) {
  if (findNamed(styles_, style.name) != styles_.end())
    refuse(QStringLiteral("registers the style '%1' twice").arg(style.name.text()));
  styles_.push_back(std::move(style));
}

const std::vector<ClassInfo*>& ClassInfo::all() {
  return registeredClasses();
}

const ClassInfo* ClassInfo::find(const QString& name) {
  static QHash<QString, const ClassInfo*> byName;
  // Counts the classes already entered in byName, so a later call adds only those registered
  // since.
  static size_t known = 0;
  for (const auto& classes = all(); known < classes.size(); ++known) {
    const ClassInfo* info = classes[known];
    for (const QString& key : {info->qualifiedName(), info->fullName(), info->shortName()})
      if (!byName.contains(key)) byName.insert(key, info);
  }
  return byName.value(name);
}

QString ClassInfo::qualifiedName() const {
  return package_.isEmpty() ? shortName_ : package_ + QStringLiteral("::") + shortName_;
}

QString ClassInfo::fullName() const {
  return package_.isEmpty() ? shortName_ : package_ + QLatin1Char('.') + shortName_;
}

std::vector<const ClassInfo*> ClassInfo::bases() const {
  std::vector<const ClassInfo*> chain;
  for (const ClassInfo* info = base_; info; info = info->base_) chain.push_back(info);
  return chain;
}

const ClassInfo::Members& ClassInfo::members() const {
  if (members_) return *members_;
  members_ = new Members;
  // Goes from the class itself towards the root, and emplace() leaves an existing entry alone, so
  // a derived class's member hides a base's member of the same name.
  for (const ClassInfo* info = this; info; info = info->base_) {
    if (!info->whole_)
      refuse(QStringLiteral("is asked for its members before main(), while classes still register"));
    members_->kinds.push_back(info);
    members_->kinds.insert(members_->kinds.end(), info->interfaces_.begin(), info->interfaces_.end());
    for (const Property& property : info->properties_)
      if (members_->properties.emplace(property.name, &property).second)
        members_->ordered.push_back(&property);
    for (const Method& method : info->methods_) members_->methods.emplace(method.name, &method);
    for (const StyleInfo& style : info->styles_) members_->styles.emplace(style.name, &style);
    for (Name event : info->events_) members_->events.emplace(event, true);
    for (Name effect : info->effects_) members_->effects.emplace(effect, true);
  }
  return *members_;
}

bool ClassInfo::isA(const ClassInfo& other) const {
  if (this == &other) return true;
  // A test against a class needs only the base_ links and works while classes still register; a
  // test against an interface goes through members(), which refuses until the whole chain is
  // registered.
  if (!other.interface_) {
    const ClassInfo* info = base_;
    while (info && info != &other) info = info->base_;
    return info;
  }
  const auto& kinds = members().kinds;
  return std::find(kinds.begin(), kinds.end(), &other) != kinds.end();
}

Ref<Object> ClassInfo::create(const Arguments& arguments) const {
  return maker_ ? maker_(arguments) : nullptr;
}

const Object* ClassInfo::defaultInstance() const {
  // Made at the first request without arguments, then shared by later callers. For a class without
  // a maker it stays null.
  if (!defaultInstance_) defaultInstance_ = create();
  return defaultInstance_;
}

const Property* ClassInfo::property(Name name) const {
  return lookUp(members().properties, name);
}
const Method* ClassInfo::method(Name name) const {
  return lookUp(members().methods, name);
}
const StyleInfo* ClassInfo::style(Name name) const {
  return lookUp(members().styles, name);
}
bool ClassInfo::hasEvent(Name name) const {
  return members().events.contains(name);
}
bool ClassInfo::hasEffect(Name name) const {
  return members().effects.contains(name);
}
std::vector<const Property*> ClassInfo::properties() const {
  return members().ordered;
}

}  // namespace sarvik
