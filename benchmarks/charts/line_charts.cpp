/*
 * Measures line charts under long or many histories: the first picture, appended samples, zooming
 * and data tips, at two scales of the canvas. The wall lays out its charts in a grid and makes the
 * histories beforehand, so that only binding them is timed. Each measurement goes through timed(),
 * which paints until no pass is pending, and the repeated ones report a median. The measurements
 * build on each other: the histories must be bound first, and appending raises the sample count
 * that the later ones use.
 */
#include <QRandomGenerator>

#include "canvas/wrapper/component_container.h"
#include "dashboard/section.h"
#include "live/definitions/numeric_data_definition.h"
#include "live/values/time_value_pair.h"
#include "live/values/value_series.h"
#include "measure.h"
#include "rig/documents.h"
#include "rig/rig.h"
#include "toolkit/charts/axes/numeric_axis.h"
#include "toolkit/charts/base/chart_base.h"
#include "toolkit/charts/series/cartesian_series.h"
#include "toolkit/passes.h"
#include "toolkit/stage.h"

namespace sarvik {
namespace {

// Columns and rows count charts, series counts the lines in one chart, and samples those in one
// line.
struct Load {
  int columns, rows, series, samples;
};

// Line charts in their wrappers that fill the screen, and histories for their binders.
class ChartWall : public Rig {
 public:
  // The cells are made larger by the same factor by which the canvas shrinks. For 4 by 3 charts at
  // 0.83 a cell is 385 by 321, and the content of 1540 by 963 is fitted into 1280 by 800.
  ChartWall(Load load, double scale) : load_(load) {
    const QSize cell(int(1280 / scale / load.columns), int(800 / scale / load.rows));
    QString charts;
    // The charts fill the grid row by row: with four columns, chart 5 stands in the second column
    // of the second row.
    for (int i = 0; i < chartCount(); ++i)
      charts += QStringLiteral(
                    R"(<components:SarvikComponentContainer id="box%1" x="%2" y="%3" width="%4" height="%5">
                                   <components:KvLineChart id="chart%1" width="100%" height="100%"/>
                                  </components:SarvikComponentContainer>)")
                    .arg(i)
                    .arg(i % load.columns * cell.width())
                    .arg(i / load.columns * cell.height())
                    .arg(cell.width())
                    .arg(cell.height());
    show(
        storedDashboard(charts, QStringLiteral(R"(scaleMode="fitRatio" contentWidth="%1" contentHeight="%2")")
                                    .arg(cell.width() * load.columns)
                                    .arg(cell.height() * load.rows)));
    // Cells are cut to whole pixels, so the scale is met only roughly, and a small difference is
    // allowed.
    if (std::abs(chart().toStage().m11() - scale) > 0.02)
      throw Error(QStringLiteral("The canvas is scaled by %1").arg(chart().toStage().m11()));
    for (int i = 0; i < chartCount() * load.series; ++i) histories_.push_back(makeHistory(i));
    picture();
  }

  // Histories lie in the order of their charts, so with three series each, history 7 goes to box2.
  // This has to run before the other measurements, since line() needs a series.
  double showFirstPicture() {
    const double time = timed([this] {
      for (size_t i = 0; i < histories_.size(); ++i)
        find<SarvikComponentContainer>(QStringLiteral("box%1").arg(i / load_.series))
            .addSarvikValueBinding(histories_[i]);
    });
    expectSamples();
    wait(1000);  // the legend comes
    if (const QString file = qEnvironmentVariable("SARVIK_PICTURE"); !file.isEmpty()) picture().save(file);
    picture();
    return time;
  }

  // The sample count rises only after the loop, so all histories get a sample of the same index.
  // After 21 rounds a history of 300 holds 321, which is what expectSamples() then looks for.
  double append() {
    const double time = median([this](int) {
      for (size_t i = 0; i < histories_.size(); ++i)
        histories_[i]->series()->addItem(makeSample(*histories_[i], int(i), load_.samples));
      ++load_.samples;
    });
    expectSamples();
    return time;
  }

  // The window is a tenth of the span and starts a thirtieth further on each round, so the axis
  // changes every time. In the last round it reaches from 20/30 to about 0.77 of the span, still
  // within the data.
  double zoomToATenth() {
    auto& axis = dynamic_cast<NumericAxis&>(*line().dataTransform()->getAxis(Dimension::Horizontal));
    const double from = axis.minimum(), span = axis.maximum() - from;
    const double time = median([&](int round) {
      axis.setMinimum(from + span * round / 30);
      // This reads the minimum just set, so the two lines must keep their order.
      axis.setMaximum(axis.minimum() + span / 10);
    });
    // The bounds are released and painted outside the timing, so the next measurement does not
    // start with a zoomed axis.
    axis.setMinimum(unset);
    axis.setMaximum(unset);
    picture();
    return time;
  }

  double showTips() {
    return median([this](int round) {
      // The rounds are spread over the line without touching its ends: of 321 samples the first
      // round takes number 13 and the last number 293. Each round points at another item.
      const Ref<ChartItem> item = line().itemAt(load_.samples * (round + 1) / (rounds + 2));
      Display::instance().pointer({PointerInput::Action::Move, line().localToGlobal({item->x(), item->y()})});
      // The tip has to be there as soon as the pointer has moved, before the next picture.
      if (!Stage::instance().layer(Stage::Layer::ToolTips).chromeByName("dataTip"))
        throw Error(QStringLiteral("No tip came up"));
    });
  }

 private:
  static constexpr int rounds = 21;

  int chartCount() const { return load_.columns * load_.rows; }
  ChartBase& chart() const { return find<ChartBase>("chart0"); }
  CartesianSeries& line() const { return dynamic_cast<CartesianSeries&>(*chart().allSeries().at(0)); }

  // Slow waves one above the other, whose noise reaches into their neighbours.
  Ref<SarvikTimeValuePair> makeSample(SarvikValueSeries& history, int series, int index) {
    const Date time{1.7e12 + index * 60'000.0};
    const double wave = std::sin(index * 20.0 / load_.samples + series);
    return make<SarvikTimeValuePair>(
        time, time, series % load_.series * 10 + 8 * wave + 10 * random_.generateDouble(), &history);
  }

  Ref<SarvikValueSeries> makeHistory(int series) {
    const auto definition = make<SarvikNumericDataDefinition>();
    definition->setNoUpdate(true);
    definition->setNavOrd(QStringLiteral("slot:/Meter%1").arg(series));
    definition->setData(QStringLiteral("slot:/Meter%1/Power").arg(series));
    const auto history = make<SarvikValueSeries>();
    history->setDataDefinition(definition);
    const auto samples = make<List>();
    // Leaves room for the samples that append() adds over its rounds.
    samples->items().reserve(load_.samples + rounds);
    for (int i = 0; i < load_.samples; ++i) samples->add(makeSample(*history, series, i));
    history->series()->setSource(samples);
    return history;
  }

  // Looks at the first chart and its first line only, as a sample for the wall.
  void expectSamples() const {
    if (int(chart().allSeries().size()) != load_.series || line().itemCount() != load_.samples)
      throw Error(QStringLiteral("The chart shows %1 samples").arg(line().itemCount()));
  }

  double timed(const std::function<void()>& change) {
    const double start = measure::processorTime();
    change();
    do picture();
    while (!Passes::instance().isIdle());
    return measure::processorTime() - start;
  }

  // With 21 rounds the value at index 10 has ten on either side, so a few disturbed rounds do not
  // move the result.
  double median(const std::function<void(int round)>& change) {
    std::vector<double> times;
    for (int round = 0; round < rounds; ++round) times.push_back(timed([&] { change(round); }));
    std::ranges::sort(times);
    return times[rounds / 2];
  }

  Load load_;
  // The fixed seed gives every run the same noise, and so the same lines to draw.
  QRandomGenerator random_{1};
  std::vector<Ref<SarvikValueSeries>> histories_;
};

void measureLongHistories(double scale) {
  std::printf("10 series of 100,000 noisy samples, on a canvas scaled by %g\n", scale);
  ChartWall wall({1, 1, 10, 100'000}, scale);
  // The order matters: the first picture binds the histories, and the tips are measured on lines
  // already 21 samples longer. Peak memory comes last, so that it covers all of this.
  measure::print("  first picture", wall.showFirstPicture(), "ms", "80");
  measure::print("  one sample appended to each", wall.append(), "ms", "10");
  measure::print("  zoomed to a tenth", wall.zoomToATenth(), "ms", "7");
  measure::print("  the tip under the pointer", wall.showTips(), "ms", "0.5");
  measure::print("  peak memory", measure::peakMemory(), "MB", "170");
}

void measureManyCharts(double scale) {
  std::printf("12 charts of 3 series of 300 samples, on a canvas scaled by %g\n", scale);
  // Twelve charts of three series make 36 histories, and one round of appending adds a sample to
  // each.
  ChartWall wall({4, 3, 3, 300}, scale);
  measure::print("  first picture", wall.showFirstPicture(), "ms", "35");
  measure::print("  one sample appended to each", wall.append(), "ms", "7");
  measure::print("  the tip under the pointer", wall.showTips(), "ms", "0.5");
}

const Section longHistories("long", [] { measureLongHistories(1); });
const Section longHistoriesScaled("long-scaled", [] { measureLongHistories(0.83); });
const Section manyCharts("many", [] { measureManyCharts(1); });
const Section manyChartsScaled("many-scaled", [] { measureManyCharts(0.83); });

}  // namespace
}  // namespace sarvik
