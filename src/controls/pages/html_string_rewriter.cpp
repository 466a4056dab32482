/*
 * Walks through the markup once, copies the text between segments, and passes each segment through
 * the subclass.
 */
#include "controls/pages/html_string_rewriter.h"

#include "core/error.h"

namespace sarvik {

QString BaseHTMLStringRewriter::rewrite(const QString& markup) const {
  if (markup.isEmpty()) return markup;
  QString result;
  qsizetype done = 0;
  for (qsizetype start; (start = getSegmentStartIndex(done, markup)) >= 0;) {
    result += markup.sliced(done, start - done);
    // An Error from this search arises outside the try and reaches the caller unwrapped.
    done = getSegmentEndIndex(start, markup);
    const QString segment = markup.sliced(start, done - start);
    try {
      result += rewriteSegment(segment);
    } catch (const Error&) {
      throw Error(u"Malformed HTML: \n"_qs + segment);
    }
  }
  return result + markup.sliced(done);
}

}  // namespace sarvik
