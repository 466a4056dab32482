#pragma once

#include "core/event.h"

namespace sarvik {

// How far a document has come: "KVML_DESERIALIZATION_START", "..._PROGRESS" and "..._END". The end always
// comes, and says what went wrong if the document could not be shown.
class KVMLRenderEvent : public Event {
  KV_OBJECT(KVMLRenderEvent)

 public:
  KVMLRenderEvent() = default;
  explicit KVMLRenderEvent(Name type, double progress = 0, const QString& error = {})
      : Event(type), progress_(progress), error_(error) {}

  double progress() const { return progress_; }    // from 0 to 1
  const QString& error() const { return error_; }  // null when all went well
  Ref<Event> clone() const override { return make<KVMLRenderEvent>(type(), progress_, error_); }

 private:
  double progress_ = 0;
  QString error_;
};

// "deserializationComplete": an object of the document exists, with all that it holds, and its id is known.
class KVMLDeserializationEvent : public Event {
  KV_OBJECT(KVMLDeserializationEvent)

 public:
  explicit KVMLDeserializationEvent(const QString& id = {}) : Event("deserializationComplete"_n), id_(id) {}
  const QString& id() const { return id_; }
  Ref<Event> clone() const override { return make<KVMLDeserializationEvent>(id_); }

 private:
  QString id_;
};

// "unknownMarkup": an element that no class stands for got a placeholder.
class UnknownMarkupEvent : public Event {
  KV_OBJECT(UnknownMarkupEvent)

 public:
  UnknownMarkupEvent() = default;
  UnknownMarkupEvent(const QString& elementName, const QString& markup)
      : Event("unknownMarkup"_n, true), elementName_(elementName), markup_(markup) {}

  const QString& elementName() const { return elementName_; }
  const QString& markup() const { return markup_; }
  Ref<Event> clone() const override { return make<UnknownMarkupEvent>(elementName_, markup_); }

 private:
  QString elementName_;
  QString markup_;
};

// Sends the notices that have no natural source.
class KvEventDispatcher : public EventDispatcher {
  KV_OBJECT(KvEventDispatcher)

 public:
  static KvEventDispatcher& instance();
};

}  // namespace sarvik
