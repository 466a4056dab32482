#pragma once

#include "core/record.h"
#include "dashboard/metadata/property_descriptor.h"

// What the builders of an inspector's pages work with.
namespace sarvik::Describer {

// A description in the making.
struct Description {
  PropertyDescriptors lines;
  Ref<Object> target;  // that variables are resolved against: the object, or a record of objects
  QString label;
  bool hasMetadata = true;

  void add(const Ref<PropertyDescriptor>& line) { lines.push_back(line); }
  void hold(const QString& key, const Value& object) const { target->set(Name(key), object); }
};

constexpr int MAX_DP_AMOUNT = 12;  // values that one series or pie describes

struct Line {
  QString name{}, variable{}, type{}, page = QStringLiteral("");
  int order = 0;
};
Ref<PropertyDescriptor> makeLine(const Line& line);
// Expandable by default.
Ref<PropertyDescriptor> makeGroup(Line group, const PropertyDescriptors& lines = {});
Ref<PropertyDescriptor> indented(const Ref<PropertyDescriptor>& line);
Ref<PropertyDescriptor> expandedIf(bool expanded, const Ref<PropertyDescriptor>& group);
void addTo(PropertyDescriptor& group, const Ref<PropertyDescriptor>& line);

PropertyDescriptors registeredLines(const QString& classOrPage);  // copies; none for an unknown name
void prefix(PropertyDescriptor& line, const QString& key);        // the key and a dot go before its variable
void replaceInVariable(PropertyDescriptor& line, const QString& first, const QString& by);
// At any depth. An empty name or source variable stands for any.
void removeDescriptorTraverse(PropertyDescriptors& lines, const QString& type, const QString& name = {},
                              const QString& srcVariable = {});
QString numbered(const char* key, int number);

// --- texts, by their keys ---
QString ownText(const char* key, const QStringList& arguments = {});
QString chartText(const char* key, const QStringList& arguments = {});
QString gridText(const char* key, const QStringList& arguments = {});

}  // namespace sarvik::Describer
