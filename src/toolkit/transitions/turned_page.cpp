#include "toolkit/transitions/turned_page.h"

#include <QPainter>
#include <cmath>
#include <cstring>
#include <vector>

// The painter can draw pictures in perspective, but takes longer for it than a frame lasts. An upright page is
// simpler: each column of the screen shows one column of the page, evenly scaled.
namespace sarvik {

namespace {

constexpr double eyeDistance = 2;  // in widths of a page

// Where a column of the screen takes its pixels from.
struct SourceColumn {
  int x;            // the left one of two
  uint16_t weight;  // of the right one, of 256
  int y;            // in 1/65536, for the row that is painted next
  int step;
};

using Bytes = uint8_t __attribute__((vector_size(8)));  // the channels of two pixels
using Words = uint16_t __attribute__((vector_size(16)));

[[gnu::always_inline]] inline Words pairAt(const uint32_t* pixels) {
  Bytes bytes;
  std::memcpy(&bytes, pixels, sizeof bytes);
  return __builtin_convertvector(bytes, Words);
}

[[gnu::always_inline]] inline Words mix(Words a, Words b, uint16_t weight) {
  return (a * uint16_t(256 - weight) + b * weight) >> 8;
}

// `light`: of 256. Above and below the page lies nothing, which gives it soft edges.
void paintRow(uint32_t* row, std::vector<SourceColumn>& columns, const QImage& page, uint16_t light) {
  const auto* pixels = reinterpret_cast<const uint32_t*>(page.constBits());
  const int width = page.width(), height = page.height();
  const Words shade = {light, light, light, 256, light, light, light, 256};
  for (SourceColumn& column : columns) {
    const int y = column.y >> 16;
    const uint16_t down = (column.y >> 8) & 0xFF;
    column.y += column.step;
    if (y < -1 || y >= height) {
      *row++ = 0;
      continue;
    }
    const Words upper = y >= 0 ? pairAt(pixels + y * width + column.x) : Words{};
    const Words lower = y + 1 < height ? pairAt(pixels + (y + 1) * width + column.x) : Words{};
    const Words left = mix(upper, lower, down), right = __builtin_shufflevector(left, left, 4, 5, 6, 7, 4, 5, 6, 7);
    const Bytes pixel = __builtin_convertvector((mix(left, right, column.weight) * shade) >> 8, Bytes);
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

  std::vector<SourceColumn> columns;
  for (int x = left; x < right; ++x) {
    const double sight = (x + 0.5) / width - 0.5;
    const double along =
        std::clamp((sight * distanceAt(0) - stand.x) / (across - sight * away / eyeDistance), -0.5, 0.5);
    const double source = std::clamp((along + 0.5) * page.width() - 0.5, 0.0, page.width() - 1.0);
    const int first = std::min(int(source), page.width() - 2);
    const double step = distanceAt(along) * page.height() / height;
    const double top = page.height() / 2.0 - (height / 2.0 - 0.5) * step - 0.5;
    columns.push_back({first, uint16_t((source - first) * 256), int(top * 65536), int(step * 65536)});
  }

  if (scene.scratch.size() != scene.size) scene.scratch = QImage(scene.size, QImage::Format_ARGB32_Premultiplied);
  if (scene.scratch.isNull()) return;
  const auto light = uint16_t(256 * (1 - 0.25 * (1 - std::abs(across))));
  for (int y = 0; y < height; ++y)
    paintRow(reinterpret_cast<uint32_t*>(scene.scratch.scanLine(y)), columns, page, light);
  scene.painter.drawImage(left, 0, scene.scratch, 0, 0, right - left, height);
}

}  // namespace sarvik
