#include "platform/background.h"

#include <QCoreApplication>
#include <QThreadPool>
#include <map>

#include "core/error.h"

namespace sarvik {

namespace {

// Stays on the main thread: the calls may hold objects.
std::map<uint64_t, std::function<void()>>& backgroundEnds() {
  static auto& ends = *new std::map<uint64_t, std::function<void()>>;
  return ends;
}

// One piece of work at a time, for each may need much memory. An application that ends waits for the one
// under way, while the fonts and readers that it may use are still there.
QThreadPool& backgroundPool() {
  static QThreadPool* pool = [] {
    auto* made = new QThreadPool(QCoreApplication::instance());
    made->setMaxThreadCount(1);
    qAddPostRoutine([] {
      backgroundPool().clear();
      backgroundPool().waitForDone();
    });
    return made;
  }();
  return *pool;
}

}  // namespace

void inBackground(std::function<void()> work, std::function<void()> done) {
  static uint64_t count = 0;
  backgroundEnds()[++count] = std::move(done);
  QThreadPool* pool = &backgroundPool();
  pool->start([work = std::move(work), number = count, pool] {
    work();
    QMetaObject::invokeMethod(pool, [number] { guard(nullptr, backgroundEnds().extract(number).mapped()); });
  });
}

bool awaitBackground() {
  return !backgroundEnds().empty() && backgroundPool().waitForDone();
}

}  // namespace sarvik
