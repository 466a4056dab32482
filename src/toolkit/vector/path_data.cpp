/*
 * Reads SVG path data into a QPainterPath in a single pass over its letters and numbers. A letter
 * sets the current command, and numbers gather until they make a whole group, which draw() then
 * adds to the path. The path itself supplies the current point for relative commands, while
 * previous_ and control_ remember what a smooth curve continues. An arc is turned into cubic
 * curves.
 */
#include "toolkit/vector/path_data.h"

#include <QRegularExpression>
#include <QTransform>
#include <QtMath>

#include "toolkit/lengths.h"

namespace sarvik {

namespace {

// How many numbers a command takes at a time; -1 for a letter that is none.
int groupSize(QChar command) {
  // The sizes stand in the order of the letters below: C is at index 4 and takes 6 numbers, Z is
  // last and takes none.
  constexpr int sizes[] = {2, 2, 1, 1, 6, 4, 4, 2, 7, 0};
  const qsizetype index = QStringView(u"MLHVCSQTAZ").indexOf(command.toUpper());
  return index < 0 ? -1 : sizes[index];
}

class PathReader {
 public:
  QPainterPath read(const QString& data);

 private:
  void begin(QChar command);
  void take(double number);
  void draw();
  void arc(QSizeF radii, double rotation, bool large, bool clockwise, QPointF end);
  QPointF origin() const { return command_.isLower() ? path_.currentPosition() : QPointF(); }
  QPointF point(size_t index) const { return origin() + QPointF(numbers_[index], numbers_[index + 1]); }
  // The control point that continues a curve of that kind smoothly.
  QPointF mirrored(QStringView kinds) const;

  QPainterPath path_;
  std::vector<double> numbers_;
  QChar command_;   // null: numbers are passed over
  QChar previous_;  // in capitals
  QPointF control_;
};

QPainterPath PathReader::read(const QString& data) {
  // Whatever matches neither a number nor a letter, such as commas and spaces, separates. Numbers
  // may touch: "1.5.5-2" gives 1.5, 0.5 and -2. An exponent belongs to its number and isn't taken
  // for a command.
  static const QRegularExpression token(
      QStringLiteral(R"(([-+]?(?:\d+\.?\d*|\.\d+)(?:[eE][-+]?\d+)?)|[A-Za-z])"));
  for (const QRegularExpressionMatch& match : token.globalMatch(data)) {
    if (match.hasCaptured(1))
      take(match.capturedView().toDouble());
    else
      begin(match.capturedView()[0]);
  }
  return path_;
}

void PathReader::begin(QChar command) {
  // Numbers of an unfinished group are dropped here, so they can't slip into the next command.
  numbers_.clear();
  command_ = groupSize(command) > 0 ? command : QChar();
  if (groupSize(command) != 0) return;
  path_.closeSubpath();
  previous_ = u'Z';
}

void PathReader::take(double number) {
  if (command_.isNull()) return;
  numbers_.push_back(std::isfinite(number) ? limitedLength(number) : 0);
  if (int(numbers_.size()) < groupSize(command_)) return;
  draw();
  numbers_.clear();
  // Set only after draw(), which still needs the command before this one to continue a curve.
  previous_ = command_.toUpper();
  if (previous_ == u'A') command_ = {};
  // Further pairs after a move are lines: "M 0 0 10 0 10 10" moves once and draws twice.
  if (previous_ == u'M') command_ = command_.isLower() ? u'l' : u'L';
}

QPointF PathReader::mirrored(QStringView kinds) const {
  const QPointF here = path_.currentPosition();
  // At (10, 0) with the last control point at (8, 3) this gives (12, -3). After another kind of
  // command the current point itself serves, and control_ isn't read.
  return kinds.contains(previous_) ? 2 * here - control_ : here;
}

void PathReader::draw() {
  const QPointF here = path_.currentPosition();
  switch (command_.toUpper().unicode()) {
    case 'M':
      return path_.moveTo(point(0));
    case 'L':
      return path_.lineTo(point(0));
    case 'H':
      return path_.lineTo(origin().x() + numbers_[0], here.y());
    case 'V':
      return path_.lineTo(here.x(), origin().y() + numbers_[0]);
    case 'C':
      control_ = point(2);
      // All points are worked out before the path grows, so in a relative curve each counts from
      // where the curve starts.
      return path_.cubicTo(point(0), control_, point(4));
    case 'S': {
      const QPointF first = mirrored(u"CS");
      control_ = point(0);
      return path_.cubicTo(first, control_, point(2));
    }
    case 'Q':
      control_ = point(0);
      return path_.quadTo(control_, point(2));
    case 'T':
      control_ = mirrored(u"QT");
      return path_.quadTo(control_, point(0));
    default:
      return arc({std::abs(numbers_[0]), std::abs(numbers_[1])}, numbers_[2], numbers_[3] != 0,
                 numbers_[4] != 0, point(5));
  }
}

// Worked out where the ellipse is the unit circle.
void PathReader::arc(QSizeF radii, double rotation, bool large, bool clockwise, QPointF end) {
  // The scale acts first and the rotation after it, which carries the unit circle to the ellipse.
  // A radius of 0 can't be inverted and gives a straight line, as do equal ends.
  QTransform toPath = QTransform().rotate(rotation).scale(radii.width(), radii.height());
  bool invertible = false;
  const QTransform toCircle = toPath.inverted(&invertible);
  QPointF from = toCircle.map(path_.currentPosition()), to = toCircle.map(end);
  double half = QLineF(from, to).length() / 2;
  if (!invertible || !(half > 0) || !std::isfinite(half)) return path_.lineTo(end);
  if (half > 1) {  // too small to reach: it grows
    // With radii of 5 and ends 20 apart, half is 2: the radii double to 10, and the ends move to
    // match, now exactly one diameter apart.
    toPath.scale(half, half);
    from /= half;
    to /= half;
    half = 1;
  }
  const QPointF along = (to - from) / (2 * half);
  // The centre lies on the chord's perpendicular, 0.8 from its middle if half is 0.6. The two
  // flags choose the side, and below also the length and direction of the sweep.
  const double aside = std::sqrt(1 - half * half) * (large == clockwise ? -1 : 1);
  const QPointF center = (from + to) / 2 + QPointF(-along.y(), along.x()) * aside;
  const double shortWay = 2 * std::asin(half);
  const double sweep = (large ? 2 * M_PI - shortWay : shortWay) * (clockwise ? 1 : -1);

  // No piece turns more than a quarter, where a cubic stays very close to the circle. A sweep of 5
  // radians makes 4 pieces of 1.25 each.
  const int pieces = int(std::ceil(std::abs(sweep) / M_PI_2));
  const double step = sweep / pieces, handle = 4.0 / 3 * std::tan(step / 4);
  const double start = std::atan2(from.y() - center.y(), from.x() - center.x());
  const auto at = [&](double angle, double tangent) {
    const double c = std::cos(angle), s = std::sin(angle);
    return toPath.map(center + QPointF(c - s * tangent, s + c * tangent));
  };
  for (int piece = 1; piece <= pieces; ++piece) {
    // The last piece ends on the given point itself, so rounding doesn't shift the commands that
    // follow.
    const double angle = start + piece * step;
    path_.cubicTo(at(angle - step, handle), at(angle, -handle), piece == pieces ? end : at(angle, 0));
  }
}

}  // namespace

QPainterPath parsePathData(QStringView data) {
  return PathReader().read(data.toString());
}

}  // namespace sarvik
