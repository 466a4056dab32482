/*
 * Fetches the markup of a document, repeats failed attempts after growing pauses and runs the
 * loading indicator on the stage. Each fetch creates a question, and an answer counts only while
 * question_ still holds it, so a newer fetch or a cancel silences the older one. The indicator
 * covers two phases, waiting for the host and asynchronous reading, and is hidden when neither is
 * going on.
 */
#include "stage/loading/document_loader.h"

#include "core/class_info.h"
#include "core/rest.h"
#include "environment/preferences/local_settings.h"
#include "live/contracts/api.h"
#include "runtime/settings/settings.h"
#include "toolkit/controls/progress/loading_animation.h"

namespace sarvik {

namespace {

constexpr double firstPause = 2'000;  // milliseconds between attempts; doubled each time
constexpr double longestPause = 10'000;

QString failureText(const QString& host, const QString& ord, const FileContent& content) {
  // A final failure promises nothing more; the other text announces further attempts, which
  // answered then starts.
  if (content.isFinal) {
    const QString reason = content.failure.isEmpty() ? QStringLiteral("The file is empty.") : content.failure;
    return QStringLiteral("The dashboard \"%1\" could not be loaded.\n%2").arg(ord, reason);
  }
  return QStringLiteral(
             "The dashboard \"%1\" could not be loaded from %2.\n%3\nIt will appear as soon as the host "
             "delivers it.")
      .arg(ord, host,
           content.failure.isEmpty() ? QStringLiteral("The host sent no document.") : content.failure);
}

// What gateways answer with while the host behind them is being looked after.
bool isWebPage(const QString& text) {
  // Looks at the first 100 characters, trimmed, so "\n<HTML>" counts as a web page.
  const QString start = text.left(100).trimmed();
  return start.startsWith(u"<html", Qt::CaseInsensitive) ||
         start.startsWith(u"<!doctype html", Qt::CaseInsensitive);
}

const ClassInfo* indicatorClass(bool progress) {
  if (!progress) return SarvikSettings::loadingAnimationClass;
  return SarvikLocalSettings::instance().deserializationPriorityToUI()
             ? SarvikSettings::loadingProgressAnimationClassUIPriority
             : SarvikSettings::loadingProgressAnimationClass;
}

}  // namespace

// Its answers are heard for as long as the loader holds it.
struct DocumentLoader::Question : Object {
  QString host;
  QString ord;
  Arrival arrival;
  // Failures so far that led to a retry. Zero means that the caller has not yet been told of one.
  int failures = 0;
};

DocumentLoader::DocumentLoader(StageContainer& stage) : stage_(stage) {
  stage.addEventListener("KVML_DESERIALIZATION_START"_n, {this, &DocumentLoader::readingStarts});
  stage.addEventListener("KVML_DESERIALIZATION_PROGRESS"_n, {this, &DocumentLoader::progressed});
  stage.addEventListener("KVML_DESERIALIZATION_END"_n, {this, &DocumentLoader::readingEnded});
}

void DocumentLoader::fetch(const QString& host, const QString& ord, Arrival arrival) {
  const auto question = make<Question>();
  question->host = host;
  question->ord = ord;
  question->arrival = std::move(arrival);
  // Replacing the held question lets go of the previous one.
  question_ = question;
  showIndicator();
  ask(question);
}

void DocumentLoader::ask(const Ref<Question>& question) {
  // The request holds its question weakly, so it does not keep an abandoned one alive.
  const auto reply = [this, asked = WeakRef<Question>(question)](const FileContent& content,
                                                                 const QString& file, const QString& label) {
    if (asked) answered(asked.get(), content, file, label);
  };
  SarvikAPI::getInstance(question->host, true)->getNodeDocumentFromOrd(reply, question->ord);
}

void DocumentLoader::answered(const Ref<Question>& question, const FileContent& answer, const QString& file,
                              const QString& label) {
  // The arrival callback may take the stage out of its parent; this reference keeps it in
  // existence until the method ends.
  const Ref<StageContainer> alive = &stage_;
  const FileContent content =
      isWebPage(answer.text) ? FileContent{.failure = QStringLiteral("The host sent a web page.")} : answer;
  // Emptied before the callback, so that a question found there afterwards must come from a new
  // fetch.
  question_ = nullptr;
  const QString failure =
      content.text.isEmpty() ? failureText(question->host, question->ord, content) : QString();
  // The first failure is delivered too, with empty text; repeated ones are not, so the caller is
  // not called on every retry.
  if (failure.isNull() || question->failures == 0) question->arrival({content.text, file, label});
  // Whoever heard of it may have gone elsewhere.
  if (failure.isNull() || question_ || !stage_.mxml().isEmpty()) return;

  stage_.showRenderError(failure);
  if (content.isFinal) return;
  // Held again through the pause; a cancel or a new fetch in that time lets go of it.
  question_ = question;
  // Pauses run 2000, 4000 and 8000 ms; the fourth would be 16000 and is cut to 10000, as are those
  // after it.
  const double pause = std::min(std::ldexp(firstPause, question->failures++), longestPause);
  Rest::after(pause, question, [this, again = question.get()] { ask(again); });
}

void DocumentLoader::cancel() {
  cancelFetch();
  // Resets isReading_ as well, without which hideIndicator would do nothing.
  readingEnded();
}

void DocumentLoader::readingStarts() {
  const SarvikLocalSettings& settings = SarvikLocalSettings::instance();
  KVMLRuntime& runtime = *stage_.runtime();
  // Settings are taken over at each start, so a change applies from the next reading on.
  runtime.setDeserializationTriggerType(settings.deserializationTriggerType());
  runtime.setProcessAllocPercent(settings.deserializationAllocationPercent());
  runtime.setMinAsyncSize(settings.asyncDeserializationMinSize());
  if (!stage_.async()) return;
  // showIndicator leaves a present indicator in place, so the plain one has to go before the one
  // with progress can come.
  readingEnded();
  showIndicator(true);
  isReading_ = true;
}

void DocumentLoader::progressed(KVMLRenderEvent& event) {
  if (indicator_) indicator_->updateProgress(event.progress());
}

void DocumentLoader::readingEnded() {
  isReading_ = false;
  // While an answer is still awaited, the indicator stays.
  if (!question_) hideIndicator();
}

void DocumentLoader::showIndicator(bool progress) {
  if (indicator_) return;
  indicator_ = startLoadingAnimation(stage_, indicatorClass(progress));
  stage_.invalidateDisplay();
}

void DocumentLoader::centerIndicator(QSizeF stageSize) {
  if (!indicator_) return;
  // Half the stage each way: 400 and 300 for a stage of 800 by 600.
  indicator_->setX(stageSize.width() / 2);
  indicator_->setY(stageSize.height() / 2);
}

void DocumentLoader::fitIndicator(QSizeF stageSize) {
  if (!indicator_) return;
  centerIndicator(stageSize);
  const bool fits = indicator_->width() <= stageSize.width() && indicator_->height() <= stageSize.height();
  // Acts when the fit changes, so that resizing does not restart a running animation. A hidden one
  // is stopped.
  if (indicator_->visible() == fits) return;
  indicator_->setVisible(fits);
  if (fits)
    indicator_->start();
  else
    indicator_->stop();
}

void DocumentLoader::hideIndicator() {
  // During asynchronous reading a call from outside has no effect; the end of the reading hides
  // the indicator.
  if (!isReading_) endLoadingAnimation(stage_, std::exchange(indicator_, nullptr));
}

}  // namespace sarvik
