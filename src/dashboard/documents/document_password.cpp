#include "dashboard/documents/document_password.h"

#include "platform/secrets.h"
#include "runtime/settings/settings.h"

namespace sarvik {

void DocumentPassword::set(const QString& text) {
  constexpr QStringView mark = u"protected:";
  if (text.startsWith(mark)) {
    stored_ = text;
    plain_ = unprotect(text.mid(mark.size()), SarvikSettings::documentKey);
    return;
  }
  plain_ = text;
  const QString sealed = text.isEmpty() ? QString() : protect(text, SarvikSettings::documentKey);
  stored_ = sealed.isNull() ? "" : mark.toString() + sealed;
}

}  // namespace sarvik
