#pragma once

#include <QString>
#include <optional>

namespace sarvik {

// A view is a dashboard that hangs on a node. Addresses name it as "ord|sarvikView:name", with a small "v" or
// with "?kvml=" too; the stage takes "ord|kvml:name".
struct ViewAddress {
  QString ord;
  QString sarvikView;
};

QString withFirstAsViewMarker(const QString& text, QStringView mark);  // "|sarvikView:" in its place
std::optional<ViewAddress> decodeSarvikParameters(const QString& text);
inline bool hasViewMarker(const QString& text) {
  return decodeSarvikParameters(text).has_value();
}
QString toStageOrd(const QString& ord);  // only the first marker becomes "|kvml:"

}  // namespace sarvik
