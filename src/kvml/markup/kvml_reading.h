#pragma once

#include <deque>

#include "core/class_info.h"
#include "core/xml.h"
#include "kvml/markup/kvml_deserializer.h"

namespace sarvik {

// One document on its way from text to descriptors. Each step reads one node, in the order of the document;
// an element is complete after all that it holds.
class KVMLReading {
 public:
  KVMLReading(KVMLDeserializer& reader, const QString& markup);
  KVMLReading(KVMLDeserializer& reader, Ref<Xml> document);

  bool step();  // false when all is read
  double progress() const { return double(finished_) / elements_; }
  const Ref<KVMLDeserializerResult>& result() const { return result_; }

 private:
  // An element that is being read.
  struct Open {
    const Xml* element = nullptr;
    Ref<KVMLComponentDescriptor> descriptor;
    std::vector<Ref<BindingDescriptor>> bindings;
    size_t next = 0;  // of its nodes
  };
  using Kind = BindingHandle::Kind;

  void parseFurther();
  bool read();
  Ref<KVMLComponentDescriptor> open(const Xml& element);
  Ref<KVMLComponentDescriptor> openVisual(const Xml& element);
  void close();

  void readAttributes(Open& open);
  void readPropertyAttribute(Open& open, const Property& property, const QString& text);
  void readStyleAttribute(Open& open, const StyleInfo& style, const QString& text);
  void readChild(Open& open, const Xml& child);
  void readVisualChild(Open& open, const Xml& child);
  template <class Convert>
  void readMember(Open& open, Kind kind, Name name, const Xml& element, const Convert& convert);
  // A binding when the text is one, else what it is converted to.
  template <class Convert>
  Value toValue(Open& open, Kind kind, Name name, const QString& text, const Convert& convert);

  Ref<KVMLDeserializer> reader_;
  std::function<Ref<Xml>()> parse_;
  Ref<Xml> document_;  // none until it is parsed
  Ref<KVMLDeserializerResult> result_ = make<KVMLDeserializerResult>();
  const Xml* place_ = nullptr;  // what is being read; errors tell its line
  std::deque<Open> opened_;     // from the root down; a deque, since reading one opens others
  int elements_ = 1;
  int finished_ = 0;
};

}  // namespace sarvik
