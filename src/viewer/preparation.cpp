/*
 * Does slow first-time work early, in two steps whose results are thrown away. Fonts and heap come
 * first, in the background; once they are done, a delayed call runs a trivial script and formats
 * one date.
 */
#include "viewer/preparation.h"

#include <QFontDatabase>

#include "core/clock.h"
#include "platform/background.h"
#include "platform/heap.h"
#include "platform/locale.h"
#include "script/script.h"

namespace sarvik {

static void prepareInBackground() {
  constexpr int usualHeap = 24 << 20;
  QFontDatabase::families();
  provideHeap(usualHeap);
}

// These belong to the main thread.
static void prepareScriptsAndDates() {
  Script(QStringLiteral("0")).run(*make<Record>());
  formatDate(Date{wallTime()}, DateStyle::Short, DateStyle::Short);
}

void prepareForDashboards() {
  constexpr double firstPictureTime = 150;
  inBackground(prepareInBackground, [] { after(firstPictureTime, nullptr, prepareScriptsAndDates); });
}

}  // namespace sarvik
