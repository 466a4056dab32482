namespace sarvik {
void measureLiveValues();
void measureHistories();
}  // namespace sarvik

int main() {
  sarvik::measureLiveValues();
  sarvik::measureHistories();
  return 0;
}
