#pragma once

#include "charts/queries/component_query_base.h"

namespace sarvik {

// A query whose scripts colour the series of its chart. A script gets `index`, which counts the series that
// have such a style, and as `target` a copy of the template; what it leaves there is the series' style.
class SeriesStylingQuery : public ComponentQueryBase {
  KV_OBJECT(SeriesStylingQuery)
  KV_MEMBER_THEN(QString, fillScript, setFillScript, invalidateSeries, "")
  KV_MEMBER_THEN(QString, strokeScript, setStrokeScript, invalidateSeries, "")
  KV_MEMBER_THEN(Ref<Object>, fillTemplate, setFillTemplate, invalidateSeries, usualTemplate())
  // A solid fill gives a stroke of its colour.
  KV_MEMBER_THEN(Ref<Object>, strokeTemplate, setStrokeTemplate, invalidateSeries, usualTemplate())

 public:
  // The first of the target's inspector properties whose name, in lower case, contains the text; or "".
  static QString findProperty(const Object& target, const QString& text);

 protected:
  void runStyleScripts();  // over all series of the chart, also those of others

 private:
  static Ref<Object> usualTemplate();
  void runStyleScript(const QString& source, const Ref<Object>& pattern, const QString& kind);
};

}  // namespace sarvik
