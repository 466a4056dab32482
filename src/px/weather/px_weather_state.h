#pragma once

#include <QString>

namespace sarvik {

// The conditions that a station's weather report knows, by their names in any case, with blanks or "_".
namespace PxWeatherState {

int getOrdinal(const QString& condition);  // 21 for one that is unknown
QString getWeatherIcon(const QString& condition, const QString& nightFlag);

}  // namespace PxWeatherState

struct PxWeatherIconSize {
  static constexpr QLatin1String x32{"x32"};
  static constexpr QLatin1String x64{"x64"};
};

}  // namespace sarvik
