#include "connectors/station/razorud_object.h"

#include "connectors/station/razorud_object_factory.h"
#include "core/class_info.h"
#include "core/list.h"
#include "core/list_of.h"
#include "live/contracts/base_address.h"
#include "runtime/texts/url_util.h"

namespace sarvik {

KV_REGISTER(RazorudObject, Object, "")
    .dynamic()
    .property("ord", &RazorudObject::ord, &RazorudObject::setOrd)
    .property("dataURL", &RazorudObject::dataURL, &RazorudObject::setDataURL)
    .property("initialized", &RazorudObject::initialized)
    .property("children", [](const RazorudObject& object) { return listOf(object.children()); })
    .property("httpPath", &RazorudObject::httpPath)
    .method("getChild", &RazorudObject::getChild)
    .method("getValue", &RazorudObject::getValue)
    .method("getUrlForOrd", &RazorudObject::getUrlForOrd)
    .method("toFormatedString", &RazorudObject::toFormatedString)
    .event("childAdded")
    .event("dataDeserialized")
    .event("dataInitialized");
KV_REGISTER(FXComponent, RazorudObject, "");
KV_REGISTER(RazorudObjectEvent, Event, "")
    .property("node", &RazorudObjectEvent::node)
    .property("child", &RazorudObjectEvent::child);

// The way from one component down to another; "" when they are the same.
static QString pathBetween(const QString& from, const QString& to) {
  if (from == to) return "";
  return to.startsWith(from + u'/') ? to.mid(from.size() + 1) : to;
}

void RazorudObject::setOrd(const QString& ord) {
  if (!ord.isEmpty()) assign(ord_, ord, "ord"_n);
}

void RazorudObject::setDataURL(const QString& url) {
  if (url.isEmpty()) return;
  assign(dataURL_, url, "dataURL"_n, [&] {
    for (const auto& child : children_) child->setDataURL(url);
  });
}

// --- children ---

void RazorudObject::adopt(RazorudObject& child) {
  if (!child.name().isEmpty()) byName_.insert(child.name(), &child);
  const bool isComponent = dynamic_cast<FXComponent*>(this);
  child.setFxParent(isComponent ? this : fxParent().get());
  child.setParent(this);
}

void RazorudObject::setChild(RazorudObject* child) {
  if (child->name().isEmpty()) return;
  const Ref<RazorudObject> old = byName_.value(child->name());
  const auto place = std::ranges::find(children_, old);
  if (old && place != children_.end())
    *place = child;
  else
    children_.push_back(child);
  const Name member(child->name());
  if (const Value* value = members_.find(member); old && value && value->object() == old)
    members_[member] = child;
  child->setDataURL(dataURL_);
  adopt(*child);
  dispatchEvent(*make<RazorudObjectEvent>("childAdded"_n, this, child));
}

void RazorudObject::setChildren(const Children& children) {
  children_ = children;
  for (const auto& child : children_) {
    adopt(*child);
    if (child->ord() != ord_ + u'/' + child->name()) child->setDataURL(dataURL_);
  }
}

RazorudObject* RazorudObject::getChild(const QString& name) const {
  if (const Ref<RazorudObject> child = byName_.value(name)) return child;
  const Value* member = members_.find(Name(name));
  return member ? member->as<RazorudObject>() : nullptr;
}

QString RazorudObject::getValue(const QString& childName) const {
  const RazorudObject* child = getChild(childName);
  const RazorudObject* out = child ? child->getChild("out") : nullptr;
  const Value value = out ? out->get("value"_n) : Value();
  return value.isNone() ? QString("") : value.toText();
}

void RazorudObject::setChildrenFxParent() {
  for (const auto& child : children_) {
    adopt(*child);
    child->setChildrenFxParent();
  }
}

// --- updates ---

void RazorudObject::deserialize(const Xml& element) {
  RazorudObjectFactory::fill(*this, element);
  valuesUpdated();
  dispatch("dataDeserialized"_n);
  if (!std::exchange(initialized_, true)) dispatch("dataInitialized"_n);
  dispatchDataUpdate();
}

void RazorudObject::dispatchDataUpdate() {
  if (ord_.isEmpty()) return;
  for (Ref<RazorudObject> node = this; node; node = node->fxParent().get()) {
    const QString path = pathBetween(node->ord(), ord_);
    node->dispatchEvent(*make<RazorudObjectEvent>(Name(path.isEmpty() ? QStringLiteral("/") : path), this));
  }
}

// --- addresses ---

QString RazorudObject::getUrlForOrd(const QString& ord, const QString& base) const {
  if (ord.contains(QLatin1String("htt"))) return ord;
  const qsizetype ip = ord.indexOf(QLatin1String("ip:"));
  for (const char* start : {"station", "file"}) {
    const qsizetype place = ord.indexOf(QLatin1String(start));
    if (ip >= 0 && place >= 0)
      return hostBaseAddress(ord.mid(ip + 3).section(u'|', 0, 0)) + QStringLiteral("/ord?") + ord.mid(place);
  }
  const QString root =
      base.isEmpty()
          ? dataURL_
          : QStringLiteral("%1://%2/").arg(URLUtil::getProtocol(base), URLUtil::getServerNameWithPort(base));
  return root.isEmpty() ? root : root + QStringLiteral("ord?") + ord;
}

// --- members that the station gave it ---

bool RazorudObject::hasMember(Name name) const {
  return members_.find(name) || Object::hasMember(name);
}

Value RazorudObject::get(Name name) const {
  const Value* value = members_.find(name);
  return value ? *value : Object::get(name);
}

bool RazorudObject::set(Name name, const Value& value) {
  if (!Object::set(name, value)) members_[name] = value;
  return true;
}

std::vector<Name> RazorudObject::keys() const {
  std::vector<Name> names;
  for (const auto& [name, value] : members_) names.push_back(name);
  return names;
}

}  // namespace sarvik
