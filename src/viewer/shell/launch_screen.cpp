/*
 * Lays a centred column of logo, busy indicator, note and button over a splash picture. show() and
 * hide() switch the screen and its indicator together, so the two must not be set apart from each
 * other. The button only dispatches "cancel"; the screen stays up until its owner calls hide().
 */
#include "viewer/shell/launch_screen.h"

#include "toolkit/controls/containers/box.h"
#include "toolkit/controls/spacer.h"
#include "toolkit/design/design.h"
#include "toolkit/images/image.h"
#include "viewer/controls/busy_indicator.h"
#include "viewer/looks/asset_manager.h"
#include "viewer/looks/splash_screen_image.h"

namespace sarvik {

LaunchScreen::LaunchScreen() {
  setPercentWidth(100);
  setPercentHeight(100);
  setHorizontalScrollPolicy("off");
  setVerticalScrollPolicy("off");
  setVisible(false);
  // Added first, so that the column lies on top of it.
  add(make<CobbrelSplashScreenImage>());

  VBox* column = add(make<VBox>());
  column->setPercentWidth(100);
  column->setClipContent(false);
  column->setStyle("verticalCenter"_n, 0);
  column->setStyle("horizontalAlign"_n, "center");
  column->setStyle("verticalGap"_n, Design::gap);
  column->add(make<Image>())->setSource(AssetManager::instance().getResource(AssetManager::KV_NAV_LOGO_BIG));
  column->add(make<Spacer>())->setHeight(2 * Design::margin);
  busy_ = column->add(make<BusyIndicator>());
  note_ = column->add(Design::label("", "hint"));
  // The width follows the column and not the text, so a long host name does not stretch the
  // layout.
  note_->setPercentWidth(90);
  note_->setMinWidth(0);
  note_->setStyle("color"_n, Design::mutedOnNight);
  note_->setStyle("textAlign"_n, "center");
  Button* cancel = column->add(
      Design::button("Cancel", "nightButton", Listener(this, [this](Event&) { dispatch("cancel"_n); })));
  cancel->setMinWidth(120);
  cancel->setStyle("borderThickness"_n, 1);
  cancel->setStyle("borderColor"_n, Design::outline);
}

void LaunchScreen::show(const QString& host) {
  // Set before the screen appears, so that the host of an earlier login is not seen.
  note_->setText("Logging in to " + host + "…");
  setVisible(true);
  busy_->setRunning(true);
}

void LaunchScreen::hide() {
  setVisible(false);
  busy_->setRunning(false);
}

}  // namespace sarvik
