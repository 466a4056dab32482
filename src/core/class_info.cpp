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
  static auto& classes = *new std::vector<ClassInfo*>;
  return classes;
}

template <class Key, class T>
const T* lookUp(const std::unordered_map<Key, const T*>& map, Key key) {
  auto found = map.find(key);
  return found == map.end() ? nullptr : found->second;
}

const Metadata* findByName(const std::vector<Metadata>& entries, Name name) {
  for (const Metadata& entry : entries)
    if (entry.name == name) return &entry;
  return nullptr;
}
}  // namespace

Value Metadata::argument(Name key) const {
  for (const auto& [name, value] : arguments)
    if (name == key) return value;
  return {};
}

const Metadata* Property::findMetadata(Name name) const {
  return findByName(metadata, name);
}

void ClassInfo::enter(ClassInfo* info) {
  registeredClasses().push_back(info);
}

bool ClassInfo::enterInterface(ClassInfo& info, const char* package, const char* name) {
  info.package_ = QString::fromUtf8(package);
  info.shortName_ = QString::fromUtf8(name);
  info.interface_ = true;
  enter(&info);
  return true;
}

const std::vector<ClassInfo*>& ClassInfo::all() {
  return registeredClasses();
}

const ClassInfo* ClassInfo::find(const QString& name) {
  static QHash<QString, const ClassInfo*> byName;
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
  for (const ClassInfo* info = this; info; info = info->base_) {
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

ClassInfo::MemberKind ClassInfo::memberKind(Name name) const {
  if (property(name)) return MemberKind::Property;
  if (style(name)) return MemberKind::Style;
  if (hasEvent(name)) return MemberKind::Event;
  if (hasEffect(name)) return MemberKind::Effect;
  return MemberKind::None;
}

}  // namespace sarvik
