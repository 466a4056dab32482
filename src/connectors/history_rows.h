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
enum class SampleValues : uint8_t { Texts, Numbers, GroupedNumbers };  // the last: "1,234.5"
using SampleTimeReader = std::function<SampleTime(const QString& text)>;
Ref<ObservableList> readHistory(const std::vector<XmlView>& rows, SampleValues values,
                                SarvikValueSeries* series, const SampleTimeReader& readTime);

}  // namespace sarvik
