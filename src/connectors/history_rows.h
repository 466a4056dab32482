#pragma once

#include "core/observable_list.h"
#include "core/xml_view.h"

namespace sarvik {

class SarvikValueSeries;

// The samples of a history whose rows hold a time and a value in their first cells. Rows without a time or,
// of a number, without a value are none.
struct SampleTime {
  Date server;
  Date local;
};
using SampleTimeReader = std::function<SampleTime(const QString& text)>;
Ref<ObservableList> readHistory(const std::vector<XmlView>& rows, bool isNumeric, SarvikValueSeries* series,
                                const SampleTimeReader& readTime);

}  // namespace sarvik
