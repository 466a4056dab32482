/*
 * Translates the name of a weather condition into the name of an icon, for day or night. The name
 * is brought into the spelling of a fixed table and searched there; one that is not found falls to
 * the last row, so there is an icon for any input. The row's position also serves as the ordinal.
 */
#include "px/weather/px_weather_state.h"

#include <algorithm>
#include <array>

namespace sarvik {

namespace {

struct Condition {
  const char* name;
  const char* dayIcon;
  // A condition given without a night icon uses that of the day: "RAIN" has "rain" for both. The
  // default reads dayIcon, which therefore has to be declared first.
  const char* nightIcon = dayIcon;
};

// The order is the numbering that getOrdinal hands out, from 0 to 21. "UNKNOWN" has to stay last,
// and a row put in between shifts the ordinals after it.
constexpr auto conditions = std::to_array<Condition>({{"CLEAR", "sunny", "nightClear"},
                                                      {"SUNNY", "sunny", "nightClear"},
                                                      {"MOSTLY_SUNNY", "mostlySunny", "nightPartlyCloudy"},
                                                      {"PARTLY_SUNNY", "partlySunny", "nightMostlyCloudy"},
                                                      {"FAIR", "sunny", "nightClear"},
                                                      {"A_FEW_CLOUDS", "mostlySunny", "nightPartlyCloudy"},
                                                      {"PARTLY_CLOUDY", "mostlySunny", "nightPartlyCloudy"},
                                                      {"MOSTLY_CLOUDY", "partlySunny", "nightMostlyCloudy"},
                                                      {"CLOUDY", "cloudy"},
                                                      {"OVERCAST", "cloudy"},
                                                      {"LIGHT_RAIN", "rain"},
                                                      {"RAIN", "rain"},
                                                      {"HEAVY_RAIN", "rain"},
                                                      {"THUNDERSTORMS", "thunder"},
                                                      {"FREEZING_RAIN", "freezingRain"},
                                                      {"FOG", "fog", "nightFog"},
                                                      {"HAZE", "haze"},
                                                      {"SNOW", "snow"},
                                                      {"WINDY", "windy"},
                                                      {"MISTY", "rain"},
                                                      {"DUST", "dust"},
                                                      {"UNKNOWN", "unknown"}});

}  // namespace

int PxWeatherState::getOrdinal(const QString& condition) {
  const QString name = condition.toUpper().replace(u' ', u'_');
  // The search leaves out the last row, and its end is that row's position. "Partly cloudy"
  // becomes "PARTLY_CLOUDY" and gives 6; a name not in the table gives 21, which is still a valid
  // index.
  const auto found = std::find_if(conditions.begin(), conditions.end() - 1,
                                  [&](const Condition& known) { return name == QLatin1String(known.name); });
  return int(found - conditions.begin());
}

QString PxWeatherState::getWeatherIcon(const QString& condition, const QString& nightFlag) {
  const Condition& known = conditions[getOrdinal(condition)];
  // The flag may have more text around it: "true {ok}" means night. Without a lower-case "true" it
  // is day.
  return nightFlag.contains(u"true") ? known.nightIcon : known.dayIcon;
}

}  // namespace sarvik
