/*
 * Puts one media component with its property records into a stored dashboard and finds the parts
 * again by their paths. A test builds the markup, shows it, and then reads or writes through the
 * accessors, which look the component up on each call.
 */
#pragma once

#include "dashboards/dashboard_test.h"
#include "media/component/kv_media.h"
#include "media/hosting/kv_media_app_property.h"

namespace sarvik {

// Media components in their wrappers on a stored dashboard. The one under test has the id "m", its wrapper
// "w".
class MediaTest : public DashboardTest {
 protected:
  static QString recordMarkup(const QString& name, const QString& value, const QString& attributes = {}) {
    return QStringLiteral(R"(<components:KvMediaAppProperty name="%1" value="%2" %3/>)")
        .arg(name, value, attributes);
  }
  static QString placedMedia(const QString& url, const QString& records = {}, const QString& attributes = {},
                             const QString& inWrapper = {}) {
    // All four texts go in with one arg call, so a percent sign with a digit inside a url or a
    // value is not taken for a place to fill.
    return QStringLiteral(
               R"(<components:SarvikComponentContainer id="w" x="0" y="0" width="200" height="100">%4
      <components:KvMedia id="m" url="%1" %3>
        <components:propertiesAndValues><mx:ArrayCollection>%2</mx:ArrayCollection></components:propertiesAndValues>
      </components:KvMedia></components:SarvikComponentContainer>)")
        .arg(url, records, attributes, inWrapper);
  }
  void showWidget(const QString& name, const QString& records = {}) {
    show(storedDashboard(placedMedia("file:!widgets/" + name + ".wmod", records)));
  }

  KvMedia& media() const { return find<KvMedia>("m"); }
  KvMediaAppProperty& record(const QString& name) const {
    return find<KvMediaAppProperty>("m.editableProperties." + name);
  }
  QString inWidget(const QString& path) const { return read("m.nestedApplication." + path).toText(); }
  // Takes a point in the media's own coordinates. The alpha is masked off, so colors compare as
  // 0xRRGGBB.
  QRgb colorAt(QPointF inMedia) {
    return picture().pixel(media().localToGlobal(inMedia).toPoint()) & 0xFFFFFF;
  }
};

}  // namespace sarvik
