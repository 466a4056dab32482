#pragma once

#include "canvas/wrapper/component_container.h"
#include "editor/describer/lines.h"

namespace sarvik {
class KvRichTextEditor;
class SarvikValue;
}  // namespace sarvik

// The pages that placed widgets share, and the builders of those that need no others.
namespace sarvik::Describer {

SarvikComponentContainer* wrapperOf(Object& widget);     // its parent, or none
SarvikComponentContainer* wrapperAbove(Object& object);  // also of a part of a widget, or of its data
QString mainPageOf(const Object& object);

// Puts the widget's own lines on its main page, and adds the panel page. The target becomes a record that
// holds the widget as "chart". Returns the wrapper; without one it is an Error.
SarvikComponentContainer& beginWidget(Description& description, Object& widget);
SarvikComponentContainer& beginReplaceableWidget(Description& description, Object& widget);
void appendQueries(Description& description, SarvikComponentContainer& wrapper);

SarvikValue* describableValue(const Value& item);  // none unless it is an inspectable value of a node
void enterInLookup(SarvikComponentContainer* wrapper, Object& part);
// Its own lines, with the next orders, and a caption that names its node and point.
PropertyDescriptors linesOfValue(SarvikValue& value, int& order);
void makeDeleteLine(PropertyDescriptor& line, const SarvikValue& value, const QString& variable);
bool checkTableDataProvider(const Description& description, const QString& key);
Ref<PropertyDescriptor> replaceProviderLine(const QString& key, const QString& page, int order);

void describeGauge(Description& description, Object& gauge);
void describeRichText(Description& description, KvRichTextEditor& editor);
void appendPanelProperties(Description& description, Object& widget);
void describeOtherWidget(Description& description, Object& widget);

}  // namespace sarvik::Describer
