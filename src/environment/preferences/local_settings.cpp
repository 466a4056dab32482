/*
 * Keeps the user's preferences in a LocalStore and registers them as properties. Getters read the
 * store anew and give a default where nothing usable is stored; no value is cached here. Setters
 * take one of two ways: through write, which skips an unchanged value and announces a changed one,
 * or straight through setValue, which stores without either. Paints pass through packPaint and
 * unpackPaint, because they are kept as records with the name of their class.
 */
#include "environment/preferences/local_settings.h"

#include "core/class_info.h"
#include "environment/preferences/stored_paint.h"

namespace sarvik {

// deserializationTriggerType has no setter here, since it follows from deserializationPriorityToUI
// and is stored together with it.
KV_REGISTER(SarvikLocalSettings, Object, "")
    .property("asyncDeserializationMinSize", &SarvikLocalSettings::asyncDeserializationMinSize,
              &SarvikLocalSettings::setAsyncDeserializationMinSize)
    .property("deserializationAllocationPercent", &SarvikLocalSettings::deserializationAllocationPercent,
              &SarvikLocalSettings::setDeserializationAllocationPercent)
    .property("deserializationTriggerType", &SarvikLocalSettings::deserializationTriggerType)
    .property("deserializationPriorityToUI", &SarvikLocalSettings::deserializationPriorityToUI,
              &SarvikLocalSettings::setDeserializationPriorityToUI)
    .property("createAll", &SarvikLocalSettings::createAll, &SarvikLocalSettings::setCreateAll)
    .property("enableDataPollingProgress", &SarvikLocalSettings::enableDataPollingProgress,
              &SarvikLocalSettings::setEnableDataPollingProgress)
    .property("nonvisualComponentVisible", &SarvikLocalSettings::nonvisualComponentVisible,
              &SarvikLocalSettings::setNonvisualComponentVisible)
    .property("nonvisualComponentLabelVisible", &SarvikLocalSettings::nonvisualComponentLabelVisible,
              &SarvikLocalSettings::setNonvisualComponentLabelVisible)
    .property("enableAbsoluteLayoutContainerFeedbackFrame",
              &SarvikLocalSettings::enableAbsoluteLayoutContainerFeedbackFrame,
              &SarvikLocalSettings::setEnableAbsoluteLayoutContainerFeedbackFrame)
    .property("snappingToComponents", &SarvikLocalSettings::snappingToComponents,
              &SarvikLocalSettings::setSnappingToComponents)
    .property("ignoreSnappingPoints", &SarvikLocalSettings::ignoreSnappingPoints,
              &SarvikLocalSettings::setIgnoreSnappingPoints)
    .property("gridSettings", &SarvikLocalSettings::gridSettings, &SarvikLocalSettings::setGridSettings)
    .property("backgroundSettings", &SarvikLocalSettings::backgroundSettings,
              &SarvikLocalSettings::setBackgroundSettings)
    .property("pdfSettings", &SarvikLocalSettings::pdfSettings, &SarvikLocalSettings::setPdfSettings)
    .property("feedbackData", &SarvikLocalSettings::feedbackData, &SarvikLocalSettings::setFeedbackData)
    .property("currentLocale", &SarvikLocalSettings::currentLocale, &SarvikLocalSettings::setCurrentLocale)
    .property("recentOpenedFiles", &SarvikLocalSettings::recentOpenedFiles,
              &SarvikLocalSettings::setRecentOpenedFiles)
    .property("defaultPen", &SarvikLocalSettings::defaultPen, &SarvikLocalSettings::setDefaultPen)
    .property("defaultStroke", &SarvikLocalSettings::defaultStroke, &SarvikLocalSettings::setDefaultStroke)
    .property("defaultFill", &SarvikLocalSettings::defaultFill, &SarvikLocalSettings::setDefaultFill);

SarvikLocalSettings& SarvikLocalSettings::instance() {
  // leak gives up the only Ref, so the object is never destroyed and can still be used while other
  // statics are torn down at exit.
  static auto& settings = *make<SarvikLocalSettings>(LocalStore::open(QStringLiteral("SarvikSuite"))).leak();
  return settings;
}

// Only a reference is kept, so the store has to outlive the settings.
SarvikLocalSettings::SarvikLocalSettings(LocalStore& store) : store_(store) {}

void SarvikLocalSettings::setDeserializationPriorityToUI(bool priority) {
  // Stored before write announces the priority, so whoever reacts to the change already reads the
  // matching trigger. It is also stored when the priority stays the same, where write returns
  // early.
  setValue("deserializationTriggerType"_n, priority ? "GreenTimerTrigger" : "GreenSkipFramesTrigger");
  write("deserializationPriorityToUI"_n, deserializationPriorityToUI(), priority, priority);
}

QString SarvikLocalSettings::deserializationTriggerType() const {
  return read<QString>("deserializationTriggerType"_n, "GreenSkipFramesTrigger");
}

QString SarvikLocalSettings::currentLocale() const {
  const Value locale = getValue("currentLocale"_n);
  // Anything that isn't text, or that toBoolean turns down, counts as no choice and gives a null
  // string.
  return locale.isText() && locale.toBoolean() ? locale.toText() : QString();
}

void SarvikLocalSettings::setCurrentLocale(const QString& locale) {
  write("currentLocale"_n, currentLocale(), locale, locale);
}

Ref<Record> SarvikLocalSettings::feedbackData() const {
  return getValue("feedbackData"_n).as<Record>();
}

Ref<List> SarvikLocalSettings::recentOpenedFiles() const {
  const Value stored = getValue("recentOpenedFiles"_n);
  auto* files = stored.as<List>();
  // Callers get an empty list rather than null, so they can add the first file without a check.
  if (!files) return make<List>();
  // The latest come first, so cutting the end drops the oldest: of 18 entries the last 3 go.
  if (files->size() > mostRecentFiles) files->items().resize(mostRecentFiles);
  return files;
}

void SarvikLocalSettings::setRecentOpenedFiles(const Ref<List>& files) {
  write("recentOpenedFiles"_n, recentOpenedFiles(), files, files);
}

// --- pens, strokes and fills ---

Ref<PxPen> SarvikLocalSettings::defaultPen() const {
  // The Ref to return is made from the raw pointer before the temporary from unpackPaint ends with
  // this statement. A raw pointer kept in a variable of its own would dangle. A stored paint of
  // another kind, such as a fill, fails the cast and gives none.
  return dynamic_cast<PxPen*>(unpackPaint(getValue("defaultPen"_n)).get());
}

void SarvikLocalSettings::setDefaultPen(const Ref<PxPen>& pen) {
  // No pen is stored as an empty record, which unpackPaint turns into none again, so null clears
  // the choice.
  setValue("defaultPen"_n, packPaint(pen));
}

Ref<IStroke> SarvikLocalSettings::defaultStroke() const {
  return dynamic_cast<IStroke*>(unpackPaint(getValue("defaultStroke"_n)).get());
}

void SarvikLocalSettings::setDefaultStroke(const Ref<IStroke>& stroke) {
  setValue("defaultStroke"_n, packPaint(stroke));
}

Ref<IFill> SarvikLocalSettings::defaultFill() const {
  return dynamic_cast<IFill*>(unpackPaint(getValue("defaultFill"_n)).get());
}

void SarvikLocalSettings::setDefaultFill(const Ref<IFill>& fill) {
  setValue("defaultFill"_n, packPaint(fill));
}

}  // namespace sarvik
