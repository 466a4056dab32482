#pragma once

#include <QRectF>

namespace sarvik {

// How the text and the picture of a label stand together.
struct LabelLayout {
  // Where the text is, seen from the picture; anything else is the bottom.
  static constexpr QLatin1String T2I_LEFT{"left"}, T2I_RIGHT{"right"}, T2I_TOP{"top"}, T2I_BOTTOM{"bottom"},
      T2I_CENTER{"center"};

  struct Places {
    QPointF text, picture;
  };

  QSizeF groupSize(double gap) const;
  // Whether a text that stands alone would be cut in this width. A number without its first digits passes for
  // another one: such a text begins at the left edge, and is set smaller.
  bool isTight(double width) const;
  double textScaleFor(double width) const;
  Places place(const QRectF& client, const QString& halign, const QString& valign, double gap) const;

  QSizeF text{0, 0};
  QSizeF picture{0, 0};
  QString textToIconAlign;
};

}  // namespace sarvik
