#pragma once

#include <QImage>

#include "core/error.h"
#include "rig/awaited_http.h"
#include "stage/stage_container.h"
#include "toolkit/display.h"

namespace sarvik {

struct Credentials;

// The assembled program with one dashboard stage and without a window, for tests, benchmarks and tools. Its
// time stands still unless it waits, and the clock waits for hosts. What cannot be done throws an Error.
class Rig {
 public:
  explicit Rig(QSize size = {1280, 800}, double density = 1);
  virtual ~Rig();
  Rig(const Rig&) = delete;

  // As the viewer does, to any type of host; one that does not tell its own has
  // OrvaltViewerMobile::defaultApi.
  void logIn(const QString& host, const QString& user, const QString& password);

  // Both return when the document stands and its first values have come.
  void show(const QString& markup);
  void open(const QString& ord);
  QString save();  // the document, written back
  // Takes the document off the stage, and returns those of its objects that live on, as messages name them.
  QStringList clear();

  SarvikStageContainer& stage() const { return *stage_; }
  Value read(const QString& path) const;  // "id.member.member"; a number in it is the index in a list
  template <class T = Component>
  T& find(const QString& path) const {
    T* object = read(path).as<T>();
    if (!object) throw Error(QStringLiteral("'%1' names nothing of that kind").arg(path));
    return *object;
  }

  void frame();
  void wait(double milliseconds);
  bool waitUntil(const std::function<bool()>& condition, double milliseconds = 20'000);

  // --- a finger and keys ---
  void touch(TouchPoint::State state, QPointF at);
  void tap(QPointF at);
  void tap(const QString& path) { tap(centerOf(find<Node>(path))); }
  void drag(QPointF from, QPointF to);
  void type(const QString& text);  // "\n" is Enter
  void press(int keyCode, const QString& text = {});
  static QPointF centerOf(const Node& node);

  void resize(QSize size);
  const QImage& picture();  // of the whole screen; only what has changed is painted again

  QStringList errors;  // what reached the error hook
  ManualClock clock;
  AwaitedHttp http;

 private:
  QString probe(const QString& host);  // returns it with "https://" when it is sent there
  void runLoginDriver(const Credentials& login);
  void settle();

  double density_;
  QImage picture_;
  ErrorHook hookBefore_;
  QString host_;
  Ref<SarvikStageContainer> stage_;
};

}  // namespace sarvik
