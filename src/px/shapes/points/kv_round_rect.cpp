/*
 * Keeps the corner radii of a rounded rectangle in two forms, one for all corners or four single
 * ones, and converts both from and to text. complexCornerRadius_ tells which form counts. Changes
 * meet in radiusChanged, which marks the radii as pending, and commitProperties then hands them to
 * the drawn geometry.
 */
#include "px/shapes/points/kv_round_rect.h"

#include "core/numbers.h"

namespace sarvik {

// The text says all that the two members not saved say, and the single radii come after it.
KV_REGISTER(KvRoundRect, PxShapeBase, "com.tolvane.sarvik.components.shapes")
    .element("componentsShapes", "KvRoundRect")
    .property("cornerRadius", &KvRoundRect::cornerRadius, &KvRoundRect::setCornerRadius)
    .changes("cornerRadiusChanged")
    .property("allCornerRadius", &KvRoundRect::allCornerRadius, &KvRoundRect::setAllCornerRadius)
    .bindingOnly()
    .property("complexCornerRadius", &KvRoundRect::complexCornerRadius, &KvRoundRect::setComplexCornerRadius)
    .bindingOnly()
    .member("tlCornerRadius")
    .member("trCornerRadius")
    .member("blCornerRadius")
    .member("brCornerRadius")
    .include(addPointShapeMembers);

static QString radiiText(const GeometryItem::Radii& radii) {
  QStringList texts;
  for (double radius : radii) texts.append(numberToText(radius));
  return texts.join(u',');
}

QString KvRoundRect::cornerRadius() const {
  return complexCornerRadius_ ? radiiText(radii()) : numberToText(allCornerRadius_);
}

void KvRoundRect::setCornerRadius(const QString& text) {
  // An empty text leaves the radii untouched.
  if (text.isEmpty()) return;
  const QStringList pieces = text.split(u',');
  // The mode comes first, because leaving the complex mode overwrites all four radii. Any count of
  // pieces but four uses the first alone: "3,4" gives 3 everywhere.
  setComplexCornerRadius(pieces.size() == 4);
  if (!complexCornerRadius_) return setAllCornerRadius(parseFloat(pieces[0]));
  setTlCornerRadius(parseFloat(pieces[0]));
  setTrCornerRadius(parseFloat(pieces[1]));
  setBlCornerRadius(parseFloat(pieces[2]));
  setBrCornerRadius(parseFloat(pieces[3]));
}

// The single radii follow, so radii() gives the same value four times afterwards.
void KvRoundRect::setAllCornerRadius(double radius) {
  setTlCornerRadius(radius);
  setTrCornerRadius(radius);
  setBlCornerRadius(radius);
  setBrCornerRadius(radius);
  assign(allCornerRadius_, radius, "allCornerRadius"_n, [this] { radiusChanged(); });
}

void KvRoundRect::setComplexCornerRadius(bool complex) {
  // Radii 8, 2, 2, 2 become 8 all round before the flag changes, so both forms agree.
  if (!complex) setAllCornerRadius(tlCornerRadius_);
  assign(complexCornerRadius_, complex, "complexCornerRadius"_n, [this] { radiusChanged(); });
}

void KvRoundRect::radiusChanged() {
  radiiChanged_ = true;
  invalidateProperties();
  dispatch("cornerRadiusChanged"_n);
}

// Four radii follow the points in either mode; one radius of 5 is written four times.
QString KvRoundRect::geometryText(const QPolygonF& points) const {
  const double all = allCornerRadius_;
  return BoxShape::geometryText(points) + u',' +
         radiiText(complexCornerRadius_ ? radii() : GeometryItem::Radii{all, all, all, all});
}

void KvRoundRect::commitProperties() {
  BoxShape::commitProperties();
  // The flag is cleared only when a geometry exists. Until then the && stops before the exchange,
  // and the change waits for a later commit.
  if (mainGeometry_ && std::exchange(radiiChanged_, false)) mainGeometry_->setRadii(radii());
}

}  // namespace sarvik
