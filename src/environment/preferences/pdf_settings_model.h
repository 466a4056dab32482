/*
 * Holds the layout of a report with a default for each setting, and fills it from a stored record
 * when it is made.
 */
#pragma once

#include "environment/preferences/stored_record.h"

namespace sarvik {

// How a report is laid out.
class PdfSettingsModel : public StoredRecord {
  KV_OBJECT(PdfSettingsModel)
  KV_MEMBER(QString, size, setSize, DEFAULT_SIZE)
  KV_MEMBER(QString, orientation, setOrientation, DEFAULT_ORIENTATION)  // or "Landscape", "orientSingle"
  KV_MEMBER(uint32_t, backgroundColor, setBackgroundColor, 0xFFFFFF)
  KV_MEMBER(uint32_t, textColor, setTextColor, 0xAAAAAA)
  KV_MEMBER(bool, showLogo, setShowLogo, false)
  KV_MEMBER(bool, showProviderLogo, setShowProviderLogo, false)

 public:
  static inline const QString DEFAULT_SIZE = QStringLiteral("A4");
  static inline const QString DEFAULT_ORIENTATION = QStringLiteral("Portrait");

  // take runs after the members have their defaults: a record with only `size` "A3" still leaves
  // the orientation "Portrait".
  explicit PdfSettingsModel(const Value& stored = {}) { take(stored); }
};

}  // namespace sarvik
