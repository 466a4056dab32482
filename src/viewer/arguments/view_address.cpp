/*
 * Brings the spellings of a view's marker to one form, then splits an address at it or rewrites it
 * for the stage.
 */
#include "viewer/arguments/view_address.h"

#include <QStringList>

#include "runtime/texts/string_util.h"

namespace sarvik {

namespace {

const QString viewMarker = QStringLiteral("|sarvikView:");

}  // namespace

QString withFirstAsViewMarker(const QString& text, QStringView mark) {
  return StringUtil::replaceFirst(text, mark, viewMarker);
}

std::optional<ViewAddress> decodeSarvikParameters(const QString& text) {
  const QStringList pieces = withFirstAsViewMarker(text, u"|sarvikview:").split(viewMarker);
  if (pieces.size() < 2) return {};
  // "station:|slot:/AHU1|sarvikView:Main|x" gives the ord "station:|slot:/AHU1" and the view
  // "Main"; anything from the next bar on is dropped.
  return ViewAddress{pieces[0], pieces[1].section(u'|', 0, 0)};
}

QString toStageOrd(const QString& ord) {
  const QString marked = withFirstAsViewMarker(withFirstAsViewMarker(ord, u"|sarvikview:"), u"?kvml=");
  return StringUtil::replaceFirst(marked, viewMarker, QStringLiteral("|kvml:"));
}

}  // namespace sarvik
