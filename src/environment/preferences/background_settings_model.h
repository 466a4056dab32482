#pragma once

#include <QImage>

#include "environment/preferences/stored_record.h"

namespace sarvik {

// What a dashboard that is being edited stands on.
class BackgroundSettingsModel : public StoredRecord {
  KV_OBJECT(BackgroundSettingsModel)
  KV_MEMBER(int, type, setType, BACKGROUND_TYPE_NONE)
  KV_MEMBER(uint32_t, color, setColor, 0)
  KV_MEMBER(double, alpha, setAlpha, std::numeric_limits<double>::quiet_NaN())  // until somebody chooses
  KV_MEMBER(QString, patternURL, setPatternURL)  // of a picture that is repeated

 public:
  enum Type : int { BACKGROUND_TYPE_NONE = 0, BACKGROUND_TYPE_COLOR = 1, BACKGROUND_TYPE_PATTERN = 2 };

  explicit BackgroundSettingsModel(const Value& stored = {}) { take(stored); }

  QImage pattern;  // the picture, once somebody has loaded it; not kept
};

}  // namespace sarvik
