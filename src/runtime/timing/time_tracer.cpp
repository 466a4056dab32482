/*
 * Stamps each message with the time since the tracer was made, keeps the latest 200 lines in
 * memory and offers each to a Qt logging category whose debug level is off by default.
 */
#include "runtime/timing/time_tracer.h"

#include <QLoggingCategory>

#include "core/clock.h"
#include "runtime/texts/sprintf.h"

namespace sarvik {

namespace {
constexpr size_t kept = 200;
Q_LOGGING_CATEGORY(traceOutput, "sarvik.trace", QtWarningMsg)
}  // namespace

TimeTracer& TimeTracer::instance() {
  static auto& tracer = *new TimeTracer;
  return tracer;
}

TimeTracer::TimeTracer() : start_(monotonicTime()) {}

void TimeTracer::trace0(const QString& message) {
  if (!enabled) return;
  // From milliseconds: 2345 becomes 2.345.
  const double seconds = (monotonicTime() - start_) / 1000;
  traces_.push_back(sprintf(QStringLiteral("   %.3f s: %s"), {seconds, message}));
  traces_.back().squeeze();
  if (traces_.size() > kept) traces_.pop_front();
  qCDebug(traceOutput).noquote() << traces_.back();
}

}  // namespace sarvik
