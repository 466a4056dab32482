#include "rig/documents.h"

#include <QRegularExpression>

#include "kvml/markup/marshalling_metadata_registry.h"

namespace sarvik {

QString document(const QString& markup) {
  static const QRegularExpression firstTag(QStringLiteral("<[\\w:]+"));
  QString declarations;
  for (const auto& table : MarshallingMetadataRegistry::instance().tables())
    declarations += QStringLiteral(" xmlns:%1=\"%2\"").arg(table->prefix(), table->uri());
  return QString(markup).insert(firstTag.match(markup).capturedEnd(), declarations);
}

}  // namespace sarvik
