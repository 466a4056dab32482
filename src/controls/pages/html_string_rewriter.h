#pragma once

#include <QString>

namespace sarvik {

// Changes markup on its way into a page. Null stays null; what cannot be rewritten is an Error.
class IHTMLStringRewriter {
 public:
  virtual ~IHTMLStringRewriter() = default;
  virtual QString rewrite(const QString& markup) const = 0;
};

// Rewrites the segments that a subclass finds, and leaves every character around them as it is.
class BaseHTMLStringRewriter : public IHTMLStringRewriter {
 public:
  QString rewrite(const QString& markup) const override;

 protected:
  virtual qsizetype getSegmentStartIndex(qsizetype /*from*/, const QString& /*markup*/) const { return -1; }
  // The place behind its closing text.
  virtual qsizetype getSegmentEndIndex(qsizetype /*start*/, const QString& markup) const {
    return markup.size();
  }
  virtual QString rewriteSegment(const QString& segment) const { return segment; }
};

}  // namespace sarvik
