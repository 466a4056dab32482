#pragma once

#include "kvml/kvml_events.h"
#include "kvml/stage_container.h"
#include "live/contracts/iapi.h"
#include "toolkit/controls/progress/base_loading_animation.h"

namespace sarvik {

// Brings documents onto one stage, behind its busy indicator. Only the answer to the newest question counts.
// A fetch that fails leaves the reason on the stage, and is repeated for as long as the host is away.
class DocumentLoader : public Object {
 public:
  struct Document {
    QString markup;
    QString file;   // where it is kept, if the host says so
    QString label;  // likewise
  };
  // Shows the document. Of failures in a row only the first arrives.
  using Arrival = std::function<void(const Document&)>;

  explicit DocumentLoader(StageContainer& stage);

  void fetch(const QString& host, const QString& ord, Arrival arrival);
  bool isFetching() const { return bool(question_); }  // also between attempts
  void cancelFetch() { question_ = nullptr; }
  void cancel();  // also the indicator of a reading that the stage has given up

  void showIndicator(bool progress = false);
  void hideIndicator();  // not while a document is read
  void centerIndicator(QSizeF stageSize);
  void fitIndicator(QSizeF stageSize);  // the same, but on a stage too small for it, it hides and rests
  BaseLoadingAnimation* indicator() const { return indicator_; }

 private:
  struct Question;
  void ask(const Ref<Question>& question);
  void answered(const Ref<Question>& question, const FileContent& answer, const QString& file,
                const QString& label);
  void readingStarts();
  void progressed(KVMLRenderEvent& event);
  void readingEnded();

  StageContainer& stage_;
  Ref<Object> question_;
  Ref<BaseLoadingAnimation> indicator_;
  bool isReading_ = false;
};

}  // namespace sarvik
