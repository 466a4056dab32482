#pragma once

#include <QImage>
#include <array>

#include "core/list.h"

namespace sarvik {

// By heat: nothing for 0, and from 1 to 255 the gradient of these entries. With fewer than two it runs from
// blue over green to red.
using HeatPalette = std::array<QRgb, 256>;
HeatPalette heatPalette(const List* entries);
Ref<List> defaultHeatGradient();

// Soft discs that add up, coloured by their summed heat.
class HeatPicture {
 public:
  static constexpr int longestSide = 2880;

  struct Spot {
    QPoint center;
    int level;  // from 1 to 255
  };

  // A disc is evenly hot within its core and cools towards its rim.
  void setDisc(int radius, int coreRadius);
  QImage paint(QSize size, const std::vector<Spot>& spots, const HeatPalette& palette) const;

 private:
  void addDisc(std::vector<uint8_t>& heat, QSize size, const Spot& spot) const;

  int radius_ = 0;
  int coreRadius_ = 0;
  std::vector<uint8_t> quarter_;  // of a disc of full heat, from its centre to the right and down
};

}  // namespace sarvik
