/*
 * Runs the three benchmarks of live data in turn, after preparing the heap and with a Qt
 * application object alive throughout.
 */
#include <QCoreApplication>

#include "platform/heap.h"

namespace sarvik {
void measureLiveValues();
void measureHistories();
void measureScriptHost();
}  // namespace sarvik

int main(int argc, char** argv) {
  const QCoreApplication application(argc, argv);
  sarvik::prepareHeap();
  sarvik::measureLiveValues();
  sarvik::measureHistories();
  sarvik::measureScriptHost();
  return 0;
}
