#pragma once

#include "environment/preferences/stored_record.h"

namespace sarvik {

// The grid under, or over, a dashboard that is being edited.
class GridSettingsModel : public StoredRecord {
  KV_OBJECT(GridSettingsModel)
  KV_MEMBER(bool, visible, setVisible, false)
  KV_MEMBER(QString, type, setType, DOT_TYPE)
  KV_MEMBER(uint32_t, color, setColor, hintColor())
  KV_MEMBER(double, alpha, setAlpha, 0.2)
  KV_MEMBER(double, thickness, setThickness, 1)
  KV_MEMBER(bool, overlay, setOverlay, false)
  KV_MEMBER(bool, snappingToGrid, setSnappingToGrid, false)

 public:
  static inline const QString DOT_TYPE = QStringLiteral("Dot");
  static inline const QString LINE_TYPE = QStringLiteral("Line");
  static constexpr int MIN_STEP = 1, MAX_STEP = 50;
  static constexpr double MAX_THICKNESS = 2;

  explicit GridSettingsModel(const Value& stored = {}) { take(stored); }

  int step() const { return step_; }  // between lines; components snap within half of it
  void setStep(int step) { assign(step_, std::clamp(step, MIN_STEP, MAX_STEP), "step"_n); }

 private:
  static uint32_t hintColor();  // of the editor's highlights

  int step_ = 15;
};

}  // namespace sarvik
