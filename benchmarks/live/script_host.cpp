/*
 * Measures polling and history loading against the sample host, which runs as a process of its
 * own. Requests pass through a metering HTTP client that counts them and times the work on each
 * answer. Program time comes from a manual clock while the network runs in real time, so waiting
 * here mostly means turning the event loop and pushing the clock on. The login must be through
 * before the rooms' points are asked for, and those before the ticks are measured.
 */
#include <QEventLoop>
#include <QTimer>

#include "connectors/script/cobbrel_api.h"
#include "host_process.h"
#include "live/contracts/api.h"
#include "live/definitions/numeric_data_definition.h"
#include "live/nodes/tree_node.h"
#include "live/values/poll_scheduler.h"
#include "live/values/value_series.h"
#include "measure.h"

namespace sarvik {

namespace {

// Runs the event loop and tries the condition about every millisecond. Some callers advance the
// clock inside the condition, so it may have effects and is called an unknown number of times.
// There is no time limit: a condition that never holds keeps the program here.
void waitUntil(const std::function<bool()>& condition) {
  QEventLoop loop;
  QTimer check;
  QObject::connect(&check, &QTimer::timeout, [&] {
    if (condition()) loop.quit();
  });
  check.start(1);
  // Tried once before the loop starts, so that nothing is waited for if the condition already
  // holds.
  if (!condition()) loop.exec();
}

// Notes what the work on each answer takes, once it has come from the network.
class Meter : public HttpClient {
 public:
  // The former client is kept before this one takes its place; the other way round, send() would
  // forward to itself.
  Meter() : network_(HttpClient::instance()) { HttpClient::replace(this); }
  ~Meter() override { HttpClient::replace(&network_); }

  // Wraps the callback of the caller and passes the rest on unchanged. The count of waiting
  // requests falls only after the callback has returned, so zero means that the work on the
  // answers is done too, and a request sent from within a callback is counted before its
  // predecessor is let go.
  Ref<HttpCall> send(const HttpRequest& request, Object* receiver, Done done, Watcher watcher) override {
    ++requests;
    ++waiting;
    return network_.send(
        request, receiver,
        [this, done](const HttpResponse& response) {
          const double start = measure::processorTime();
          done(response);
          // Holds the latest answer only; measureValues() and measureHistory() read it after each
          // round and keep the smallest.
          work = measure::processorTime() - start;
          --waiting;
        },
        watcher);
  }
  void clearCookies(const QString& address) override { network_.clearCookies(address); }
  std::vector<HttpHeader> cookies(const QString& address) const override { return network_.cookies(address); }

  int requests = 0;
  int waiting = 0;
  double work = 0;

 private:
  HttpClient& network_;
};

// Turns the asynchronous question into a blocking one. The callback writes to a local variable,
// which is why this must not return before the answer is there.
Ref<ObservableList> childrenOf(PhpDataApi& api, SarvikTreeNode& node, ManualClock& clock) {
  Ref<ObservableList> children;
  api.getChildNodes([&](const Ref<ObservableList>& found) { children = found; }, node, "");
  waitUntil([&] {
    clock.advance(20);
    return bool(children);
  });
  return children;
}

// Floors are asked one after another, but the points of the rooms all at once, with answers
// counted as they come. The callbacks refer to local variables, so the wait at the end must cover
// every room. Points that are metadata get no value.
std::vector<Ref<SarvikValue>> valuesOfAllRooms(PhpDataApi& api, ManualClock& clock) {
  std::vector<Ref<SarvikValue>> values;
  size_t rooms = 0;
  size_t answered = 0;
  auto floors = make<SarvikTreeNode>();
  floors->setNavOrd("slot:/Floors");
  for (const Value& floor : childrenOf(api, *floors, clock)->toArray())
    for (const Value& room : childrenOf(api, *floor.as<SarvikTreeNode>(), clock)->toArray()) {
      ++rooms;
      api.getData(
          [&](const Ref<ObservableList>& points) {
            ++answered;
            for (const Value& point : points->toArray()) {
              auto* definition = point.as<SarvikDataDefinition>();
              if (definition->isMetadata()) continue;
              values.push_back(make<SarvikValue>());
              values.back()->setDataDefinition(definition);
            }
          },
          room.as<SarvikTreeNode>());
    }
  waitUntil([&] {
    clock.advance(20);
    return answered == rooms;
  });
  return values;
}

void measureValues(Meter& meter, PhpDataApi& api, ManualClock& clock) {
  const std::vector<Ref<SarvikValue>> values = valuesOfAllRooms(api, clock);
  int heard = 0;
  for (const auto& value : values)
    value->addEventListener("valueChanged"_n, Listener(nullptr, [&heard](Event&) { ++heard; }));
  auto tick = [&] {
    clock.advance(5000);
    waitUntil([&] { return meter.waiting == 0; });
  };
  for (int i = 0; i < 5; ++i) tick();  // first polls come at moments of their own
  // Set back only after the ticks above, so that the averages below cover the ten measured ticks
  // alone.
  meter.requests = heard = 0;
  constexpr int ticks = 10;
  double work = std::numeric_limits<double>::infinity();
  double whole = work;
  for (int i = 0; i < ticks; ++i) {
    // A single run at a time, so that the work on the answer can be read after each tick. By
    // processor time, the wait for the host hardly counts.
    whole = std::min(whole, measure::best(1, tick, measure::processorTime));
    work = std::min(work, meter.work);
  }
  measure::print("values of the sample host", double(values.size()), "", "10000");
  measure::print("requests a tick", double(meter.requests) / ticks, "", "1");
  measure::print("values that changed a tick", double(heard) / ticks, "");
  measure::print("from a reply to the last \"valueChanged\"", work, "ms", "60");
  measure::print("a whole tick: ask, read the network, tell", whole, "ms");
}

void measureHistory(Meter& meter, PhpDataApi& api, ManualClock& clock) {
  auto definition = make<SarvikNumericDataDefinition>();
  definition->setHost(api.destination());
  definition->setNavOrd("slot:/AHU1");
  definition->setData("slot:/AHU1/SupplyTemp");
  definition->setPrecision("1");
  definition->setPreferredRollup("avg");
  definition->setNoUpdate(true);
  const auto series = make<SarvikValueSeries>();
  series->setDateRange("current365days");
  series->setDataDefinition(definition);
  bool isLoaded = false;
  series->addEventListener("getTrendReturn"_n, Listener(nullptr, [&](Event&) { isLoaded = true; }));
  double work = std::numeric_limits<double>::infinity();
  double whole = work;
  for (int i = 0; i < 5; ++i) {
    isLoaded = false;
    series->reloadSeries();
    // By the steady clock, unlike the ticks, so that the time the host takes is included.
    const double start = measure::now();
    clock.advance(5200);
    waitUntil([&] { return isLoaded; });
    whole = std::min(whole, measure::now() - start);
    work = std::min(work, meter.work);
  }
  measure::print("samples of a history", series->series()->length(), "", "100000");
  measure::print("from its reply to a usable series", work, "ms", "150");
  measure::print("from the question, with the host's own work", whole, "ms");
}

}  // namespace

// The host is declared first and so destroyed last, after the meter. The meter is in place before
// the connector sends anything, and the polling interval equals the 5000 ms by which a measured
// tick advances the clock.
void measureScriptHost() {
  HostProcess host;
  Meter meter;
  ManualClock clock(wallTime());  // ticks come when they are measured
  SarvikPollScheduler::instance().setDefaultInterval(5000);
  const auto api = make<CobbrelSarvikApi>(host.address());
  SarvikAPI::registerAPIInstance(host.address(), api);
  api->setCredentials("operator", "harbour");
  api->openSession();
  waitUntil([&] {
    clock.advance(20);
    return api->loginReady();
  });
  measureValues(meter, *api, clock);
  measureHistory(meter, *api, clock);
}

}  // namespace sarvik
