#include <QCoreApplication>

namespace sarvik {
void measureLiveValues();
void measureHistories();
}  // namespace sarvik

int main(int argc, char** argv) {
  const QCoreApplication application(argc, argv);
  sarvik::measureLiveValues();
  sarvik::measureHistories();
  return 0;
}
