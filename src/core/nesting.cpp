#include "core/nesting.h"

#include "core/error.h"
#include "core/object.h"

namespace sarvik {

namespace {

constexpr int deepestNesting = 500;
// A ring that branches would otherwise run down to the limit from every level on its way back.
constexpr int deepestAfterOverflow = 12;

int nestingDepth = 0;
QString* overflowedAt = nullptr;  // names the object until the error is reported

}  // namespace

Nesting::Nesting(const Object& subject)
    : isTooDeep_(++nestingDepth > (overflowedAt ? deepestAfterOverflow : deepestNesting)) {
  if (isTooDeep_ && !overflowedAt) overflowedAt = new QString(subject.describe());
}

Nesting::~Nesting() {
  if (--nestingDepth > 0 || !overflowedAt) return;
  const std::unique_ptr<QString> subject(std::exchange(overflowedAt, nullptr));
  reportError(nullptr, *subject + QStringLiteral(": Nested too deeply; something leads back to itself"));
}

}  // namespace sarvik
