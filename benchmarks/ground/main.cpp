/*
 * Runs the ground benchmarks one after another in a single process. Besides calling the measures
 * for pages, looks, components and text, it times the object core itself: reading and writing a
 * member by name, and delivering an event.
 */
#include <QGuiApplication>

#include "core/class_info.h"
#include "core/event.h"
#include "ground.h"
#include "measure.h"
#include "platform/heap.h"

namespace sarvik {

// A minimal registered class with one member and one listener method, so the timings show the cost
// of the mechanism and little else.
class Meter : public Object {
  KV_OBJECT(Meter)
  KV_MEMBER(double, value, setValue, 0)

 public:
  int heard = 0;
  void hear(Event&) { ++heard; }
};

KV_REGISTER(Meter, Object, "bench");

static void measureCore() {
  auto meter = make<Meter>();
  Object& object = *meter;
  double sum = 0;
  measure::print("get a member by name",
                 measure::perCall(1'000'000,
                                  [&](int calls) {
                                    for (int i = 0; i < calls; ++i) sum += object.get("value"_n).toNumber();
                                  }),
                 "ns", "50");
  measure::print("set a member by name",
                 measure::perCall(1'000'000,
                                  [&](int calls) {
                                    for (int i = 0; i < calls; ++i) object.set("value"_n, double(i));
                                  }),
                 "ns", "50");
  meter->addEventListener("tick"_n, {meter.get(), &Meter::hear});
  // One event object is dispatched a million times, so making events is not part of the figure.
  auto event = make<Event>("tick"_n);
  measure::print("deliver an event to one listener",
                 measure::perCall(1'000'000,
                                  [&](int calls) {
                                    for (int i = 0; i < calls; ++i) object.dispatchEvent(*event);
                                  }),
                 "ns", "50");
}

}  // namespace sarvik

int main(int argc, char** argv) {
  QGuiApplication application(argc, argv);
  sarvik::prepareHeap();
  // The page comes first because it prints the peak memory of the process. A peak does not fall
  // again, so measures run earlier would be included in it.
  sarvik::measurePage();
  sarvik::measureLooks();
  sarvik::measureCore();
  sarvik::measureComponents();
  sarvik::measureText();
  return 0;
}
