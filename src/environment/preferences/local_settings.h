#pragma once

#include "core/list.h"
#include "environment/preferences/background_settings_model.h"
#include "environment/preferences/grid_settings_model.h"
#include "environment/preferences/pdf_settings_model.h"
#include "platform/local_store.h"
#include "toolkit/painting/paints.h"
#include "toolkit/vector/px_pen.h"

// A preference that is kept as one value under its own name.
#define SARVIK_PREFERENCE(Type, name, setName, standard) \
 public:                                                 \
  Type name() const {                                    \
    return read<Type>(operator""_n<#name>(), standard);  \
  }                                                      \
  void setName(const Type& value) {                      \
    write(operator""_n<#name>(), name(), value, value);  \
  }                                                      \
                                                         \
 private:

// Several that are kept as one record. Each reading makes a new object: who changes it sets it again.
#define SARVIK_PREFERENCE_RECORD(Type, name, setName)               \
 public:                                                            \
  Ref<Type> name() const {                                          \
    return make<Type>(getValue(operator""_n<#name>()));             \
  }                                                                 \
  void setName(const Ref<Type>& value) {                            \
    write(operator""_n<#name>(), name(), value, value->toRecord()); \
  }                                                                 \
                                                                    \
 private:

namespace sarvik {

// What the user of this device prefers. It outlives the program; what nobody has set yet has a default.
class SarvikLocalSettings : public Object {
  KV_OBJECT(SarvikLocalSettings)

  // --- reading of dashboards in time slices ---
  // From so many characters on, with that share of each frame; `createAll` also makes at once what isn't seen
  // yet.
  SARVIK_PREFERENCE(int, asyncDeserializationMinSize, setAsyncDeserializationMinSize, 800'000)
  SARVIK_PREFERENCE(int, deserializationAllocationPercent, setDeserializationAllocationPercent, 100)
  SARVIK_PREFERENCE(bool, createAll, setCreateAll, false)
  SARVIK_PREFERENCE(bool, enableDataPollingProgress, setEnableDataPollingProgress, false)

  // --- editing ---
  SARVIK_PREFERENCE(bool, nonvisualComponentVisible, setNonvisualComponentVisible, true)
  SARVIK_PREFERENCE(bool, nonvisualComponentLabelVisible, setNonvisualComponentLabelVisible, false)
  SARVIK_PREFERENCE(bool, enableAbsoluteLayoutContainerFeedbackFrame,
                    setEnableAbsoluteLayoutContainerFeedbackFrame, true)
  SARVIK_PREFERENCE(bool, snappingToComponents, setSnappingToComponents, true)
  SARVIK_PREFERENCE(bool, ignoreSnappingPoints, setIgnoreSnappingPoints, false)
  SARVIK_PREFERENCE_RECORD(GridSettingsModel, gridSettings, setGridSettings)
  SARVIK_PREFERENCE_RECORD(BackgroundSettingsModel, backgroundSettings, setBackgroundSettings)

  // --- reports and texts ---
  SARVIK_PREFERENCE_RECORD(PdfSettingsModel, pdfSettings, setPdfSettings)

 public:
  static SarvikLocalSettings& instance();
  explicit SarvikLocalSettings(LocalStore& store);

  Value getValue(Name key) const { return store_.get(key); }  // undefined when nobody has set it
  void setValue(Name key, const Value& value) { store_.set(key, value); }

  // Whether the user's touches come before reading. It decides what paces the slices.
  bool deserializationPriorityToUI() const { return read("deserializationPriorityToUI"_n, false); }
  void setDeserializationPriorityToUI(bool priority);
  QString deserializationTriggerType() const;

  QString currentLocale() const;  // null when nobody has chosen
  void setCurrentLocale(const QString& locale);
  Ref<Record> feedbackData() const;  // `name` and `email` as entered last; none before
  void setFeedbackData(const Ref<Record>& data) { setValue("feedbackData"_n, data); }

  static constexpr size_t mostRecentFiles = 15;
  Ref<List> recentOpenedFiles() const;  // records with `ord` and `name`, the latest first
  void setRecentOpenedFiles(const Ref<List>& files);

  // What new drawings begin with; none when nobody has chosen.
  Ref<PxPen> defaultPen() const;
  void setDefaultPen(const Ref<PxPen>& pen);
  Ref<IStroke> defaultStroke() const;
  void setDefaultStroke(const Ref<IStroke>& stroke);
  Ref<IFill> defaultFill() const;
  void setDefaultFill(const Ref<IFill>& fill);

 private:
  template <class T>
  T read(Name key, const T& standard) const {
    const Value value = getValue(key);
    return value.isNone() ? standard : fromValue<T>(value);
  }
  template <class T>
  void write(Name key, const T& old, const T& value, const Value& stored) {
    if (same(old, value)) return;
    setValue(key, stored);
    announce(key, old, value);
  }

  LocalStore& store_;
};

}  // namespace sarvik
