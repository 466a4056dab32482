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
  // A number that is cut passes for another one, so that a text which stands alone is set smaller to fit.
  double textScaleFor(double width) const;
  Places place(const QRectF& client, const QString& halign, const QString& valign, double gap) const;

  QSizeF text{0, 0};
  QSizeF picture{0, 0};
  QString textToIconAlign;
};

}  // namespace sarvik
