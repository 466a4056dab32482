#pragma once

#include <deque>

#include "core/clock.h"
#include "platform/files.h"

namespace sarvik {

// A user who picks the files of `picks`, one a dialog, and saves all that is offered to `saved`. With nothing
// left to pick the dialog is cancelled.
class FakeFiles : public Files {
 public:
  FakeFiles() : before_(Files::replace(this)) {}
  ~FakeFiles() override { Files::replace(before_); }

  void open(const std::vector<FileFilter>& offered, Object* receiver, OnPicked done) override {
    filters = offered;
    if (picks.empty()) return;
    after(0, receiver, [pick = picks.front(), done = std::move(done)] { done(pick); });
    picks.pop_front();
  }
  void save(const QString& proposedName, const QByteArray& bytes, Object* receiver, OnSaved done) override {
    saved.push_back({proposedName, bytes, {}});
    if (done) after(0, receiver, [error = saveError, done = std::move(done)] { done(error); });
  }

  std::vector<FileFilter> filters;  // of the last open dialog
  std::deque<Picked> picks;
  std::vector<Picked> saved;
  QString saveError;

 private:
  Files* before_;
};

}  // namespace sarvik
