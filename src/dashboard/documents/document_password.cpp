#include "dashboard/documents/document_password.h"

#include "platform/secrets.h"
#include "runtime/settings/settings.h"

namespace sarvik {

// Alone it stands for a password that could not be protected.
static constexpr QStringView protectedMark = u"protected:";

DocumentPassword::DocumentPassword(const QString& text)
    : plain_(text), stored_(text), isSealed_(text.startsWith(protectedMark)) {
  if (isSealed_)
    plain_ = unprotect(text.sliced(protectedMark.size()), SarvikSettings::documentKey);
  else if (!text.isEmpty())
    stored_ = protectedMark.toString() + protect(text, SarvikSettings::documentKey);
}

bool DocumentPassword::isLostBySaving() const {
  return stored_ == protectedMark;
}

}  // namespace sarvik
