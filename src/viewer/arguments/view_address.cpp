#include "viewer/arguments/view_address.h"

#include <QStringList>

namespace sarvik {

namespace {

const QString viewMarker = QStringLiteral("|sarvikView:");

QString withFirstReplaced(QString text, QStringView old, const QString& replacement) {
  const qsizetype place = text.indexOf(old);
  return place < 0 ? text : text.replace(place, old.size(), replacement);
}

}  // namespace

QString withFirstAsViewMarker(const QString& text, QStringView mark) {
  return withFirstReplaced(text, mark, viewMarker);
}

std::optional<ViewAddress> decodeSarvikParameters(const QString& text) {
  const QStringList pieces = withFirstAsViewMarker(text, u"|sarvikview:").split(viewMarker);
  if (pieces.size() < 2) return {};
  return ViewAddress{pieces[0], pieces[1].section(u'|', 0, 0)};
}

QString toStageOrd(const QString& ord) {
  const QString marked = withFirstAsViewMarker(withFirstAsViewMarker(ord, u"|sarvikview:"), u"?kvml=");
  return withFirstReplaced(marked, viewMarker, QStringLiteral("|kvml:"));
}

}  // namespace sarvik
