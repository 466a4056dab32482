/*
 * Looks for new builds and shows them in a window from which the update is started. checkUpdate
 * fetches the manifest, manifestArrived parses it and makes the window, and the constructor picks
 * the builds above the running version into newBuilds_. That list, with restartRequired_, decides
 * the headline, whether the start button is enabled and whether a restart has to be confirmed. On
 * consent runUpdates hands it to SarvikUpdateRunner and closes the window.
 */
#include "environment/updates/update_manager.h"

#include <QRandomGenerator>

#include "core/numbers.h"
#include "environment/reading_area.h"
#include "environment/updates/update_runner.h"
#include "environment/users/user_manager.h"
#include "live/contracts/while_alive.h"
#include "platform/http.h"
#include "platform/locale.h"
#include "runtime/settings/icons.h"
#include "runtime/settings/settings.h"
#include "runtime/texts/string_util.h"
#include "runtime/texts/url_util.h"
#include "toolkit/controls/buttons/check_box.h"
#include "toolkit/controls/containers/alert.h"
#include "toolkit/controls/containers/control_bar.h"
#include "toolkit/controls/spacer.h"
#include "toolkit/design/design.h"
#include "toolkit/pop_ups.h"

namespace sarvik {

// --- the check ---

void SarvikUpdateManager::checkUpdate(bool showAlways) {
  // Without a product type no build would be matched to this program, so a silent check is spared;
  // with showAlways the window is wanted anyway. Addresses other than https are never asked.
  const bool canFindSomething = showAlways || !SarvikSettings::sarvikType.isEmpty();
  if (!canFindSomething || !URLUtil::isHttpsURL(SarvikSettings::updateUrl)) return;
  // A random number makes each address new, so that caches on the way don't answer with an old
  // manifest. It begins a query, so updateUrl must not have one already.
  const QString fresh = "?cache=" + numberToText(QRandomGenerator::global()->generateDouble());
  HttpClient::instance().send({.address = SarvikSettings::updateUrl + fresh, .useCache = false}, nullptr,
                              [showAlways](const HttpResponse& response) {
                                if (response.isSuccess())
                                  manifestArrived(response.text(), showAlways);
                                else
                                  qDebug("Failed updating build manifest.");
                              });
}

void SarvikUpdateManager::manifestArrived(const QString& text, bool showAlways) {
  const Ref<Xml> manifest = Xml::tryParse(text);
  // Text that isn't XML ends the check without a window, even with showAlways.
  if (!manifest) return;
  // The window is made before it is known to be needed, because its constructor works out
  // newBuilds_. If it isn't shown, its only Ref goes with this function.
  const auto window = make<SarvikUpdateManager>(readBuilds(*manifest, SarvikSettings::sarvikType));
  if (!showAlways && window->newBuilds_.empty()) return;
  PopUps::add(window, nullptr, true);
  PopUps::center(window);
}

// --- the window ---

static QString phrase(const QString& text, const Value& value, const Value& second = {}) {
  return StringUtil::substitute(text, {value, second});
}

SarvikUpdateManager::SarvikUpdateManager(std::vector<SarvikUpdateBuild> builds)
    : currentVersion_(textToNumber(SarvikSettings::version)), builds_(std::move(builds)) {
  // With 2.5 running and builds 2.7, 2.6 and 2.5, newBuilds_ gets 2.7 and 2.6, still the latest
  // first. A version that is NaN is never greater, so such a build isn't offered.
  for (const SarvikUpdateBuild& build : builds_)
    if (build.version > currentVersion_) {
      newBuilds_.push_back(build);
      // One new build that needs a restart is enough, even if the latest doesn't; builds already
      // installed don't count.
      restartRequired_ = restartRequired_ || build.restartRequired;
    }
  setStyleName("dialog");
  setWidth(520);
  setHeight(560);
  setResizable(true);
  setShowCloseButton(true);
  setTitle(phrase("{0} Update Manager", SarvikSettings::sarvikName));
  setStyle("verticalGap"_n, Design::gap);
  setHorizontalScrollPolicy("off");
  setVerticalScrollPolicy("off");
  addEventListener("close"_n, Listener(this, &SarvikUpdateManager::close));
  // The parts appear in the order in which they are added, so these calls set the layout from top
  // to bottom.
  addHeadline();
  addVersions();
  add(make<ReadingArea>())->text().setHtmlText(changeLog());
  addAutomaticOption();
  addButtons();
}

void SarvikUpdateManager::addHeadline() {
  constexpr uint32_t red = 0xC62828, green = 0x2E7D32;
  const QString& product = SarvikSettings::sarvikName;
  HBox* row = add(make<HBox>());
  row->setPercentWidth(100);
  row->setStyle("horizontalGap"_n, Design::gap);
  row->add(makeIcon(Picture::Update, 40));
  VBox* column = row->add(make<VBox>());
  column->setPercentWidth(100);
  column->setStyle("verticalGap"_n, 2);
  column->add(Design::paragraph(phrase("{0} Version {1}", product, numberToText(latestVersion())), "title"));
  if (restartRequired_)
    column->add(Design::paragraph("A station restart is required to install this new version!", "hint"))
        ->setStyle("color"_n, red);
  const QString news = newBuilds_.empty()
                           ? phrase("{0} is up to date - Version {1}.", product, SarvikSettings::version)
                           : phrase("A new update to {0} is available!", product);
  column->add(Design::paragraph(news, "caption"))->setStyle("color"_n, green);
}

void SarvikUpdateManager::addVersions() {
  HBox* row = add(make<HBox>());
  row->setPercentWidth(100);
  row->add(Design::label("Current version: " + numberToText(currentVersion_), "hint"));
  row->add(make<Spacer>())->setPercentWidth(100);
  row->add(Design::label("Latest version: " + numberToText(latestVersion()), "hint"));
}

// Manifests are text from outside: nothing of them is markup.
QString SarvikUpdateManager::changeLog() const {
  // Lists all builds of the product, not just the new ones. Names, paths and records are escaped
  // before they join the markup; the path is escaped together with its prefix, so a quote in it
  // can't end the href.
  QStringList paragraphs;
  for (const SarvikUpdateBuild& build : builds_) {
    QString text = phrase("<p>{0} Version - ", SarvikSettings::sarvikName.toHtmlEscaped());
    text += "<a href=\"" + (SarvikSettings::updatePath + build.path).toHtmlEscaped() + "\"><b><u>" +
            numberToText(build.version) + "</u></b></a>";
    text += " <i>(" + formatDate(build.date, DateStyle::Medium, DateStyle::Short) + ")</i>";
    for (const QString& record : build.records) text += "<br/>* " + record.toHtmlEscaped();
    paragraphs += text + "</p>";
  }
  return paragraphs.join("<br/>");
}

void SarvikUpdateManager::addAutomaticOption() {
  CheckBox* automatic = add(make<CheckBox>());
  automatic->setStyle("themeColor"_n, Design::accent);
  automatic->setMinHeight(Design::fingerSize);
  automatic->setLabel("Check Automatically?");
  automatic->setToolTip("Automatically check for updates on start-up");
  // Set before the listener is attached, so showing the present choice can't store the user again.
  // A current user is needed here.
  automatic->setSelected(UserManager::instance().currentUser()->checkForUpdates());
  automatic->addEventListener(
      "change"_n, Listener(this, [this, automatic](Event&) { setAutomatic(automatic->selected()); }));
}

void SarvikUpdateManager::addButtons() {
  ControlBar* bar = add(make<ControlBar>());
  bar->setStyleName("dialogButtons");
  // Disabled without new builds, so the button never starts an update with an empty list.
  bar->add(Design::button(phrase("Start Update to {0}", numberToText(latestVersion())), "blueButton",
                          {this, &SarvikUpdateManager::startUpdate}))
      ->setEnabled(!newBuilds_.empty());
  bar->add(Design::button("Close", "plainButton", {this, &SarvikUpdateManager::close}));
}

// --- what the user does ---

void SarvikUpdateManager::setAutomatic(bool automatic) {
  // Takes effect at once, whether or not an update follows: each click stores the user.
  SarvikUser& user = *UserManager::instance().currentUser();
  user.setCheckForUpdates(automatic);
  user.putUser();
}

void SarvikUpdateManager::startUpdate() {
  // Without a restart there is nothing to confirm. Otherwise the answer comes later, when this
  // window may be gone, hence whileAlive around a callback that captures `this`.
  if (!restartRequired_) return runUpdates();
  Alert::show(
      {.text = "A station restart will happen automatically after installing the update! Would you like to "
               "proceed with installing the update and performing a station restart?",
       .title = "Station Restart Required",
       .choices = {{Alert::Answer::Yes}, {Alert::Answer::No}},
       .standard = Alert::Answer::No,
       .icon = iconFactory(Picture::Warning, 32)},
      whileAlive(this, [this](Alert::Answer answer) {
        if (answer == Alert::Answer::Yes) runUpdates();
      }));
}

void SarvikUpdateManager::runUpdates() {
  // close comes last: removing the window may drop the last Ref to it, and newBuilds_ is a member.
  SarvikUpdateRunner::run(newBuilds_);
  close();
}

void SarvikUpdateManager::close() {
  // Nothing may touch members after this, since manifestArrived keeps no Ref once it has returned.
  PopUps::remove(this);
}

}  // namespace sarvik
