#pragma once

#include "dashboard/metadata/property_descriptor.h"

namespace sarvik {

class SarvikComponentContainer;

// A placed widget can give way to one of another class that takes the same kind of data. The candidates are
// the classes whose DataBinder says `replaceable`; people know them by their short names, which are the
// palette's. Committing "replaceChart" to a widget with such a name replaces it, with null builds it anew.

bool canChartBeReplacedWith(SarvikComponentContainer& wrapper, const ClassInfo& candidate);

// Appends the line "Replace By", when the widget has a wrapper and anything to be replaced by.
void createAdditionalDescriptorsForReplacement(Object& widget, const QString& category,
                                               PropertyDescriptors& descriptors);

}  // namespace sarvik
