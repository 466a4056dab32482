/*
 * Measures what 10,000 polled values cost in memory and processor time, without a network. A
 * connector in the same process keeps the reply callbacks of the values until the benchmark
 * answers them all at once, and a manual clock decides when the values ask. A tick is therefore an
 * advance of the clock followed by an answer, in that order.
 */
#include "core/clock.h"
#include "live/contracts/api.h"
#include "live/definitions/numeric_data_definition.h"
#include "live/values/value.h"
#include "live/values/value_collection.h"
#include "measure.h"

namespace sarvik {

namespace {

constexpr int count = 10'000;

class Prompt : public ISarvikAPI {
 public:
  using ISarvikAPI::ISarvikAPI;
  void getValue(ValueReply reply, SarvikDataDefinition&, SarvikValue*) override {
    replies.push_back(std::move(reply));
  }
  void answer(double number) {  // each a little more than the one before, as texts of their own
    // The list is taken out before the first reply runs, so a value that asks again from within
    // its reply lands in the emptied list and does not disturb this loop. The number grows before
    // it is used: answer(20) sends 20.01 first and 120.00 to the last of 10,000.
    for (const ValueReply& reply : std::exchange(replies, {}))
      reply(QString::number(number += 0.01, 'f', 2), QStringLiteral("ok"), {});
  }
  std::vector<ValueReply> replies;
};

Ref<SarvikValue> makeValue(int number) {
  const QString node = QStringLiteral("slot:/Site/Building 3/Floor 2/Room %1").arg(number);
  auto definition = make<SarvikNumericDataDefinition>();
  definition->setHost(QStringLiteral("plant/modules/web"));
  definition->setNavOrd(node);
  definition->setData(node + QStringLiteral("/Temperature"));
  definition->setName(QStringLiteral("Temperature"));
  definition->setUnit(QStringLiteral("°C"));
  definition->setPrecision(QStringLiteral("1"));
  definition->setPreferredRollup(QStringLiteral("avg"));
  definition->setPreferredInterval(QStringLiteral("hour"));
  definition->setNoUpdate(true);
  auto value = make<SarvikValue>();
  value->setDataDefinition(definition);
  return value;
}

}  // namespace

void measureLiveValues() {
  ManualClock clock;
  const auto connector = make<Prompt>("plant/modules/web");
  SarvikAPI::registerAPIInstance("plant/modules/web", connector);
  std::vector<Ref<SarvikValue>> values;
  values.reserve(count);

  // Read after the reserve above, so that the array of references is not counted as memory of the
  // values.
  const double before = measure::heldMemory();
  const double start = measure::processorTime();
  for (int i = 0; i < count; ++i) values.push_back(makeValue(i));
  measure::print("make 10,000 live values", measure::processorTime() - start, "ms");
  clock.advance(200);
  connector->answer(20);
  measure::print("memory of a live value with its definition", (measure::heldMemory() - before) / count, "B",
                 "1000");

  int heard = 0;
  for (const auto& value : values)
    value->addEventListener("valueChanged"_n, Listener(nullptr, [&heard](Event&) { ++heard; }));
  auto tick = [&](double number) {
    clock.advance(5000);
    connector->answer(number);
  };
  int round = 0;
  measure::print("a tick of 10,000 values: ask, answer, tell all",
                 measure::best(
                     7, [&] { tick(++round); }, measure::processorTime),
                 "ms", "60");
  // The round stays at 7, so values that ask in the same order as before get the very texts of the
  // last tick.
  measure::print("a tick of 10,000 values with nothing new",
                 measure::best(
                     7, [&] { tick(round); }, measure::processorTime),
                 "ms");
  // Checked after both series of ticks: a positive figure means changes that nobody heard of, a
  // negative one means events for values that had not changed.
  if (heard != 7 * count) measure::print("values that were not told of", 7 * count - heard, "", "0");
  for (const auto& value : values) value->setEnabled(false);
  measure::print("a tick with nobody to ask", measure::best(7, [&] { clock.advance(5000); }), "ms");
}

}  // namespace sarvik
