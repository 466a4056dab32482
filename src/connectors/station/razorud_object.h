#pragma once

#include <QHash>

#include "core/event.h"
#include "core/record.h"
#include "core/xml.h"

namespace sarvik {

class KvApi;

// A component of a station as it last told of itself, with whatever members the station gave it. Those that
// are components themselves are its children by name.
//
// Sends "dataDeserialized" and, the first time, "dataInitialized". Then its update is heard under "/" here,
// and at the station components above under the path that leads down to it.
class RazorudObject : public Object {
  KV_OBJECT(RazorudObject)

  KV_MEMBER(QString, name, setName, "")
  KV_MEMBER(QString, type, setType, "*")
  KV_MEMBER(WeakRef<RazorudObject>, parent, setParent)
  KV_MEMBER(WeakRef<RazorudObject>, fxParent, setFxParent)  // the next FXComponent above
  KV_MEMBER(WeakRef<Object>, kvAPI, setKvAPI)               // the channel of its station
  KV_MEMBER(bool, automaticUpdate, setAutomaticUpdate, true)

 public:
  const QString& ord() const { return ord_; }
  void setOrd(const QString& ord);                     // "" changes nothing
  const QString& dataURL() const { return dataURL_; }  // where its resources are, with "/" at the end
  void setDataURL(const QString& url);                 // also of all below; "" changes nothing
  bool initialized() const { return initialized_; }

  using Children = std::vector<Ref<RazorudObject>>;
  const Children& children() const { return children_; }
  void setChildren(const Children& children);
  void setChild(RazorudObject* child);  // in place of the one of that name; sends "childAdded"
  RazorudObject* getChild(const QString& name) const;
  QString getValue(const QString& childName) const;  // of the child's "out"
  void setChildrenFxParent();

  void deserialize(const Xml& element);
  virtual void valuesUpdated() {}
  void dispatchDataUpdate();
  virtual QString toFormatedString() const { return ""; }

  QString httpPath() const { return dataURL_ + QStringLiteral("ord?") + ord_; }
  QString getUrlForOrd(const QString& ord, const QString& base = "") const;

  bool hasMember(Name name) const override;
  Value get(Name name) const override;
  bool set(Name name, const Value& value) override;
  std::vector<Name> keys() const override;

 private:
  void adopt(RazorudObject& child);

  QString ord_ = "";
  QString dataURL_ = "";
  bool initialized_ = false;
  Children children_;
  QHash<QString, Ref<RazorudObject>> byName_;
  MemberMap members_;
};

// A component that stands for itself in the station's tree, as folders and devices do.
class FXComponent : public RazorudObject {
  KV_OBJECT(FXComponent)
};

// What is heard of a component: a child that came, or its own update.
class RazorudObjectEvent : public Event {
  KV_OBJECT(RazorudObjectEvent)

 public:
  RazorudObjectEvent() = default;
  RazorudObjectEvent(Name type, RazorudObject* node, RazorudObject* child = nullptr)
      : Event(type), node_(node), child_(child) {}

  RazorudObject* node() const { return node_; }
  RazorudObject* child() const { return child_; }

 private:
  Ref<RazorudObject> node_;
  Ref<RazorudObject> child_;
};

}  // namespace sarvik
