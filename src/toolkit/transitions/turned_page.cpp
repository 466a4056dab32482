#include "toolkit/transitions/turned_page.h"

#include <QPainter>
#include <cmath>
#include <cstring>
#include <vector>

// The painter can draw pictures in perspective, but takes longer for it than a frame lasts. An upright page
// is simpler: each column of the screen shows one column of the page, evenly scaled.
namespace sarvik {

namespace {

constexpr double eyeDistance = 2;  // in widths of a page

using Bytes = uint8_t __attribute__((vector_size(8)));  // the channels of two pixels
using Words = uint16_t __attribute__((vector_size(16)));

// Where a column of the screen takes its pixels from: two neighbours.
struct SourceColumn {
  Words weights;  // of 256, the shade included
  int x;          // of the left one
  int y;          // in 1/65536, for the row that is painted next
  int step;
};

Words weightsOf(double right, double light) {
  const auto alpha = uint16_t(256 * right), restOfAlpha = uint16_t(256 - alpha);
  const auto color = uint16_t(alpha * light), restOfColor = uint16_t(restOfAlpha * light);
  return Words{restOfColor, restOfColor, restOfColor, restOfAlpha, color, color, color, alpha};
}

[[gnu::always_inline]] inline Words pairAt(const uint32_t* pixels) {
  Bytes bytes;
  std::memcpy(&bytes, pixels, sizeof bytes);
  return __builtin_convertvector(bytes, Words);
}

// Above and below the page lies nothing, which gives it soft edges.
void paintRow(uint32_t* row, std::vector<SourceColumn>& columns, const QImage& page) {
  const auto* pixels = reinterpret_cast<const uint32_t*>(page.constBits());
  const ptrdiff_t width = page.width(), height = page.height();
  for (SourceColumn& column : columns) {
    const ptrdiff_t y = column.y >> 16;
    const uint16_t down = (column.y >> 8) & 0xFF;
    column.y += column.step;
    Words upper{}, lower{};
    if (y >= 0 && y < height - 1) [[likely]] {
      upper = pairAt(pixels + y * width + column.x);
      lower = pairAt(pixels + (y + 1) * width + column.x);
    } else if (y == -1) {
      lower = pairAt(pixels + column.x);
    } else if (y == height - 1) {
      upper = pairAt(pixels + y * width + column.x);
    }
    const Words both = (((upper << 8) + (lower - upper) * down) >> 8) * column.weights;
    const Words sum = both + __builtin_shufflevector(both, both, 4, 5, 6, 7, 4, 5, 6, 7);
    const Bytes pixel = __builtin_convertvector(sum >> 8, Bytes);
    std::memcpy(row++, &pixel, sizeof *row);
  }
}

}  // namespace

void paintTurnedPage(const PageScene& scene, const QImage& page, const PageStand& stand) {
  const int width = scene.size.width(), height = scene.size.height();
  const double across = std::cos(stand.angle), away = std::sin(stand.angle);
  // `along`: -0.5 at the page's left edge, 0.5 at its right one.
  const auto distanceAt = [&](double along) { return 1 + (stand.depth + along * away) / eyeDistance; };
  const auto edgeAt = [&](double along) {
    return std::clamp(qRound(width * (0.5 + (stand.x + along * across) / distanceAt(along))), 0, width);
  };
  const int left = edgeAt(-0.5), right = edgeAt(0.5);
  if (left >= right || page.width() < 2) return;

  const double light = 1 - 0.25 * (1 - std::abs(across));
  std::vector<SourceColumn> columns;
  for (int x = left; x < right; ++x) {
    const double sight = (x + 0.5) / width - 0.5;
    const double along =
        std::clamp((sight * distanceAt(0) - stand.x) / (across - sight * away / eyeDistance), -0.5, 0.5);
    const double source = std::clamp((along + 0.5) * page.width() - 0.5, 0.0, page.width() - 1.0);
    const int first = std::min(int(source), page.width() - 2);
    const double step = distanceAt(along) * page.height() / height;
    const double top = page.height() / 2.0 - (height / 2.0 - 0.5) * step - 0.5;
    columns.push_back({weightsOf(source - first, light), first, int(top * 65536), int(step * 65536)});
  }

  // A few rows at a time, which stay in the processor's cache. On a turned or scaled stack seams would show.
  const bool isUpright = scene.painter.transform().type() <= QTransform::TxTranslate;
  QImage band(right - left, isUpright ? 32 : height, QImage::Format_ARGB32_Premultiplied);
  for (int top = 0; top < height && !band.isNull(); top += band.height()) {
    const int rows = std::min(band.height(), height - top);
    for (int y = 0; y < rows; ++y) paintRow(reinterpret_cast<uint32_t*>(band.scanLine(y)), columns, page);
    scene.painter.drawImage(left, top, band, 0, 0, band.width(), rows);
  }
}

}  // namespace sarvik
