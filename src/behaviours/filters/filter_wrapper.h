#pragma once

#include "toolkit/painting/compositing.h"

namespace sarvik {

// One of a container's filters as documents, bindings and the inspector know it. Its properties are those of
// the toolkit's filter inside; a change has the container apply its filters again.
class ISarvikFilter : public Object {
  KV_OBJECT(ISarvikFilter)
  KV_MEMBER(WeakRef<Object>, parent, setParent)
  KV_MEMBER_THEN(bool, enabled, setEnabled, applyAgain, true)

 public:
  const Ref<Filter>& filter() const { return filter_; }

  QString quality() const;  // "low", "medium" or "high"
  void setQuality(const QString& quality);
  // Writes one of the filter's own settings.
  void setField(Name field, const Value& value);

  Ref<ISarvikFilter> clone() const;

 protected:
  explicit ISarvikFilter(Ref<Filter> filter) : filter_(std::move(filter)) {}

 private:
  void applyAgain();

  Ref<Filter> filter_;
};

class KvGlowFilter : public ISarvikFilter {
  KV_OBJECT(KvGlowFilter)

 public:
  KvGlowFilter();
  QString toText() const override { return QStringLiteral("Glow Filter"); }
};

class KvBevelFilter : public ISarvikFilter {
  KV_OBJECT(KvBevelFilter)

 public:
  KvBevelFilter();
  QString toText() const override { return QStringLiteral("Bevel Filter"); }
};

class KvDropShadowFilter : public ISarvikFilter {
  KV_OBJECT(KvDropShadowFilter)

 public:
  KvDropShadowFilter();
  QString toText() const override { return QStringLiteral("Drop Shadow Filter"); }
};

class KvBlurFilter : public ISarvikFilter {
  KV_OBJECT(KvBlurFilter)

 public:
  KvBlurFilter();
  QString toText() const override { return QStringLiteral("Blur Filter"); }
};

}  // namespace sarvik
