#pragma once

#include "live/contracts/irelativizable.h"
#include "media/adapters/text_format_proxy.h"

namespace sarvik {

// Between the form in which a widget holds one kind of value and the form in which dashboards do.
class IWidgetPropertyAdapter {
 public:
  virtual ~IWidgetPropertyAdapter() = default;
  virtual Value decodeProperty(IRelativizable& media, const Value& widgetValue) const = 0;
  // An Error for a value of another kind.
  virtual Value encodeProperty(IRelativizable& media, const Value& hostValue) const = 0;
};

struct PropertyAdaptersRegistry {
  static const IWidgetPropertyAdapter* getAdapter(const QString& type);  // none: values pass unchanged
};

// {angle in radians, colors, alphas, ratios to 255} and a linear gradient.
class LinearGradientPropertyAdapter : public IWidgetPropertyAdapter {
 public:
  Value decodeProperty(IRelativizable& media, const Value& widgetValue) const override;
  Value encodeProperty(IRelativizable& media, const Value& hostValue) const override;
};

// {source, startDate, endDate} and a range expression.
class DateRangePropertyAdapter : public IWidgetPropertyAdapter {
 public:
  Value decodeProperty(IRelativizable& media, const Value& widgetValue) const override;
  Value encodeProperty(IRelativizable& media, const Value& hostValue) const override;
};

// The widget gets an address that it can load.
class OrdPropertyAdapter : public IWidgetPropertyAdapter {
 public:
  Value decodeProperty(IRelativizable&, const Value& widgetValue) const override { return widgetValue; }
  Value encodeProperty(IRelativizable& media, const Value& hostValue) const override;
};

class TextFormatPropertyAdapter : public IWidgetPropertyAdapter {
 public:
  static Ref<TextFormatProxy> formatToObject(const TextFormat& format);
  static TextFormat objectToFormat(const TextFormatProxy& proxy);

  Value decodeProperty(IRelativizable& media, const Value& widgetValue) const override;
  Value encodeProperty(IRelativizable& media, const Value& hostValue) const override;
};

}  // namespace sarvik
