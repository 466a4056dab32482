/*
 * Translates property values between the form that widgets hold and the form that dashboards hold,
 * with one adapter for each kind of value. getAdapter() picks the adapter by the type name;
 * decodeProperty() then leads to the dashboard and encodeProperty() to the widget. The adapters
 * keep no state, so one shared instance of each is enough. Decoding answers a value of the wrong
 * kind with an empty one, while encoding a gradient or a text format throws.
 */
#include "media/adapters/property_adapters.h"

#include "core/error.h"
#include "core/record.h"
#include "dashboard/relativization/relativizable_url.h"
#include "media/adapters/table_property_adapter.h"
#include "runtime/dates/date_range_util.h"
#include "runtime/objects/list_items.h"
#include "runtime/objects/members.h"
#include "toolkit/painting/paints.h"

namespace sarvik {

const IWidgetPropertyAdapter* PropertyAdaptersRegistry::getAdapter(const QString& type) {
  // Built on the first call and kept until the process ends, so callers may hold the pointer but
  // must not delete it. An unknown type gives a null pointer.
  static const LinearGradientPropertyAdapter gradient;
  static const OrdPropertyAdapter ord;
  static const TablePropertyAdapter table;
  static const DateRangePropertyAdapter dateRange;
  static const TextFormatPropertyAdapter textFormat;
  static const QHash<QString, const IWidgetPropertyAdapter*> adapters = {{"linearGradient", &gradient},
                                                                         {"URLOrdBrowserEditor", &ord},
                                                                         {"TableDataEditor", &table},
                                                                         {"DateRangeEditor", &dateRange},
                                                                         {"textFormat", &textFormat}};
  return adapters.value(type);
}

// --- gradients ---

Value LinearGradientPropertyAdapter::decodeProperty(IRelativizable&, const Value& widgetValue) const {
  const Object* record = widgetValue.object();
  if (!record) return nullptr;
  const Ref<Object> ratios = memberOf(record, "ratios"_n), alphas = memberOf(record, "alphas"_n);
  auto entries = make<List>();
  // The colors decide how many entries there are; ratios and alphas are looked up at the same
  // index. A ratio of 51 becomes 0.2, while the alpha is taken as it is.
  for (const Value& color : itemsOf(memberOf(record, "colors"_n))) {
    const int index = int(entries->size());
    entries->add(make<GradientEntry>(color.toUInt(), itemAt(ratios, index).toNumber() / 255,
                                     itemAt(alphas, index).toNumber()));
  }
  auto fill = make<LinearGradient>();
  // From radians to degrees: half of pi becomes 90.
  fill->setAngle(record->get("angle"_n).toNumber() / M_PI * 180);
  fill->setEntries(entries);
  return fill;
}

// An entry without a ratio lies where it would if all were spread evenly.
Value LinearGradientPropertyAdapter::encodeProperty(IRelativizable&, const Value& hostValue) const {
  const auto* fill = hostValue.as<GradientBase>();
  if (!fill) throw Error("The value is no gradient");
  const auto colors = make<List>(), alphas = make<List>(), ratios = make<List>();
  // At least 1, so that a single entry without a ratio gets 0 / 1 and not 0 / 0.
  const double last = std::max(itemCount(fill->entries()) - 1, 1);
  for (const Value& item : itemsOf(fill->entries())) {
    const auto* entry = item.as<GradientEntry>();
    if (!entry) continue;
    // A ratio that is not a number counts as missing. The size of `ratios` is the index of this
    // entry, as long as nothing was skipped: three entries without ratios get 0, 127.5 and 255.
    ratios->add(255 * (std::isnan(entry->ratio()) ? double(ratios->size()) / last : entry->ratio()));
    colors->add(entry->color());
    alphas->add(entry->alpha());
  }
  return Record::of({{"angle"_n, fill->angle() / 180 * M_PI},
                     {"ratios"_n, ratios},
                     {"alphas"_n, alphas},
                     {"colors"_n, colors}});
}

// --- date ranges ---

Value DateRangePropertyAdapter::decodeProperty(IRelativizable&, const Value& widgetValue) const {
  // Only the expression is kept. The two dates follow from it and are worked out again when
  // encoding.
  return widgetValue.isObject() ? fromValue<QString>(widgetValue.object()->get("source"_n)) : QString();
}

Value DateRangePropertyAdapter::encodeProperty(IRelativizable&, const Value& hostValue) const {
  // A value that is no text is looked up as a null string, yet still goes into `source` unchanged.
  const DateRange range =
      DateRangeUtil::instance().getRange(hostValue.isText() ? hostValue.toText() : QString());
  return Record::of({{"source"_n, hostValue}, {"startDate"_n, range.start}, {"endDate"_n, range.end}});
}

// --- ords ---

Value OrdPropertyAdapter::encodeProperty(IRelativizable& media, const Value& hostValue) const {
  if (!hostValue.isText()) return nullptr;
  // The prefix goes first, so untokenizeUrl() gets the bare text. Decoding passes values through,
  // so it does not undo either step.
  return RelativizableUrlUtils::untokenizeUrl(RelativizableUrlUtils::withoutAnyOrdPrefix(hostValue.toText()),
                                              media);
}

// --- text formats ---

static QStringList alignmentNames() {
  // The order has to match the values of TextAlign, as both directions convert between the enum
  // and an index here: "right" is 2.
  return {"left", "center", "right", "justify"};
}

Ref<TextFormatProxy> TextFormatPropertyAdapter::formatToObject(const TextFormat& format) {
  auto proxy = make<TextFormatProxy>();
  // An index outside the list gives an empty name.
  proxy->setAlign(alignmentNames().value(int(format.align)));
  proxy->setFont(format.face);
  proxy->setLetterSpacing(format.letterSpacing);
  proxy->setSize(format.size);
  proxy->setColor(format.color);
  proxy->setUnderline(format.underline);
  proxy->setBold(format.bold);
  proxy->setItalic(format.italic);
  return proxy;
}

TextFormat TextFormatPropertyAdapter::objectToFormat(const TextFormatProxy& proxy) {
  // indexOf() gives -1 for an unknown name, which becomes 0 and so "left". Designated initializers
  // have to follow the order in which TextFormat declares its fields.
  return {.face = proxy.font(),
          .size = proxy.size(),
          .color = proxy.color(),
          .bold = proxy.bold(),
          .italic = proxy.italic(),
          .underline = proxy.underline(),
          .align = TextAlign(std::max<qsizetype>(alignmentNames().indexOf(proxy.align()), 0)),
          .letterSpacing = proxy.letterSpacing()};
}

Value TextFormatPropertyAdapter::decodeProperty(IRelativizable&, const Value& widgetValue) const {
  const auto* held = widgetValue.as<WidgetTextFormat>();
  return held ? formatToObject(held->format) : nullptr;
}

Value TextFormatPropertyAdapter::encodeProperty(IRelativizable&, const Value& hostValue) const {
  const auto* proxy = hostValue.as<TextFormatProxy>();
  if (!proxy) throw Error("The value is no text format");
  // The widget gets a format of its own, so later changes to the proxy do not reach it before the
  // next encoding.
  return make<WidgetTextFormat>(objectToFormat(*proxy));
}

}  // namespace sarvik
