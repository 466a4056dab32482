#pragma once

#include "controls/pages/html_string_rewriter.h"

namespace sarvik {

// Gives embedded movies the window mode "transparent", in which they do not cover the application.
class ObjectAndEmbedTagRewriter : public BaseHTMLStringRewriter {
 public:
  static constexpr QLatin1String TAG_OBJECT{"object"};

 protected:
  qsizetype getSegmentStartIndex(qsizetype from, const QString& markup) const override;
  qsizetype getSegmentEndIndex(qsizetype start, const QString& markup) const override;
  QString rewriteSegment(const QString& segment) const override;
};

}  // namespace sarvik
