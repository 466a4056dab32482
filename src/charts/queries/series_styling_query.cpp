/*
 * Runs the fill script and then the stroke script over the chart's flattened series and commits
 * what each run leaves as its target. The property to write is looked up by name for each series,
 * since series types name their fills and strokes differently.
 */
#include "charts/queries/series_styling_query.h"

#include "core/error.h"
#include "dashboard/metadata/script_help.h"
#include "registry/component_service.h"
#include "runtime/objects/object_copy.h"
#include "runtime/objects/property_commit.h"
#include "script/script.h"
#include "toolkit/charts/base/chart_base.h"
#include "toolkit/painting/paints.h"

namespace sarvik {

KV_REGISTER(SeriesStylingQuery, ComponentQueryBase, "com.tolvane.sarvik.datatypes")
    .feature(describeMember("fillScript", fillScriptHelp().tip()))
    .feature(describeMember("strokeScript", fillScriptHelp().tip()));

// Other paints than a solid colour pass through unchanged, among them a stroke that the script
// made itself.
static Value asStroke(const Value& paint) {
  const auto* fill = paint.as<SolidColor>();
  if (!fill) return paint;
  const auto stroke = make<Stroke>();
  stroke->setColor(fill->color());
  stroke->setAlpha(fill->alpha());
  stroke->setWeight(2);
  return stroke;
}

Ref<Object> SeriesStylingQuery::usualTemplate() {
  return make<SolidColor>(0x009BBF);
}

// The text must be in lower case, as only the names are lowered: "fill" finds "areaFill", but
// "Fill" would find nothing.
QString SeriesStylingQuery::findProperty(const Object& target, const QString& text) {
  const auto* descriptors =
      ComponentService::instance().getComponentProperties(target.classInfo().qualifiedName());
  if (descriptors)
    for (const Ref<PropertyDescriptor>& descriptor : *descriptors)
      if (descriptor->variable().toLower().contains(text)) return descriptor->variable();
  return QStringLiteral("");
}

void SeriesStylingQuery::runStyleScripts() {
  runStyleScript(fillScript_, fillTemplate_, QStringLiteral("fill"));
  runStyleScript(strokeScript_, strokeTemplate_, QStringLiteral("stroke"));
}

void SeriesStylingQuery::runStyleScript(const QString& source, const Ref<Object>& pattern,
                                        const QString& kind) {
  const Ref<ChartBase> shown = chart();
  if (source.isEmpty() || !pattern || !shown) return;
  int index = 0;
  for (const Ref<Series>& series : flattenSeries(shown->series())) {
    const QString property = findProperty(*series, kind);
    if (property.isEmpty()) continue;
    // The index moves on only for series that have the property: if the second of three lacks it,
    // the others get 0 and 1. A run that fails still uses up its number.
    const Ref<Record> context = Record::of({{"index"_n, index++}, {"target"_n, deepCopy(pattern)}});
    try {
      Script(source).run(*context);
    } catch (const Error& error) {
      // A script that takes too long would do so for each series, so the whole pass ends; other
      // errors skip just this series.
      if (error.number() == Script::tookTooLong) return;
      continue;
    }
    const Value paint = context->get("target"_n);
    commitProperty(*series, property, kind == u"stroke" ? asStroke(paint) : paint);
  }
}

}  // namespace sarvik
