/*
 * Times short text fields on an offscreen image, first as a whole page made anew and then as
 * single values that change. The first measure leaves its last page in a shared vector, and the
 * second sets and paints those same fields, so the two must run in this order.
 */
#include <QPainter>

#include "ground.h"
#include "measure.h"
#include "toolkit/text/text_field.h"

namespace sarvik {

// Short texts as dashboards are full of them: names and values with a unit.
void measureText() {
  // Twenty columns 96 apart and 200 rows 5 apart stay within the image: the last field, i = 3999,
  // lies at x = 1824 and y = 995.
  constexpr int count = 4000, columns = 20;
  QImage screen(1920, 1080, QImage::Format_RGB32);
  screen.fill(Qt::white);
  auto paintAt = [](QPainter& painter, const TextField& field) {
    painter.setTransform(field.matrix());
    field.paint(painter);
  };
  const TextFormat format{.size = 11, .align = TextAlign::Right};
  std::vector<Ref<TextField>> fields;
  auto makePage = [&] {
    fields.clear();
    QPainter painter(&screen);
    for (int i = 0; i < count; ++i) {
      auto field = make<TextField>(QStringLiteral("%1.%2 kW").arg(i % 400).arg(i % 10), format);
      field->setAutoSize(QStringLiteral("left"));
      field->setX(i % columns * 96);
      field->setY(i / columns * 5);
      paintAt(painter, *field);
      fields.push_back(field);
    }
  };
  measure::print("4,000 short texts: made, measured and painted", measure::best(7, makePage), "ms", "20");

  const QString values[] = {QStringLiteral("21.53"), QStringLiteral("22.07")};
  QPainter painter(&screen);
  // Each round makes 40,000 calls, which is ten passes over the 4,000 fields. perCall() gives
  // nanoseconds, hence the division by 1000.
  measure::print("a value of 5 characters: set, measured and painted",
                 measure::perCall(count * 10,
                                  [&](int calls) {
                                    static int round = 0;
                                    ++round;
                                    for (int i = 0; i < calls; ++i) {
                                      TextField& field = *fields[i % count];
                                      field.setText(values[(i / count + round) % 2]);
                                      paintAt(painter, field);
                                    }
                                  }) /
                     1000,
                 "us", "1.5");
}

}  // namespace sarvik
