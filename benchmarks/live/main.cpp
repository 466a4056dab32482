#include <QCoreApplication>

namespace sarvik {
void measureLiveValues();
void measureHistories();
void measureScriptHost();
}  // namespace sarvik

int main(int argc, char** argv) {
  const QCoreApplication application(argc, argv);
  sarvik::measureLiveValues();
  sarvik::measureHistories();
  sarvik::measureScriptHost();
  return 0;
}
