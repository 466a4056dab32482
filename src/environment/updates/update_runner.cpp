#include "environment/updates/update_runner.h"

#include "core/numbers.h"
#include "environment/host_address.h"
#include "environment/users/user_manager.h"
#include "live/contracts/api.h"
#include "live/definitions/data_definition.h"
#include "platform/http.h"
#include "platform/page_bridge.h"
#include "runtime/settings/icons.h"
#include "runtime/settings/settings.h"
#include "runtime/texts/url_util.h"
#include "toolkit/controls/containers/alert.h"
#include "toolkit/controls/containers/box.h"
#include "toolkit/design/design.h"
#include "toolkit/pop_ups.h"

namespace sarvik {

void SarvikUpdateRunner::run(const std::vector<SarvikUpdateBuild>& builds) {
  const auto runner = make<SarvikUpdateRunner>(builds);
  PopUps::add(runner, nullptr, true);
  PopUps::center(runner);
  runner->installNext();
}

SarvikUpdateRunner::SarvikUpdateRunner(const std::vector<SarvikUpdateBuild>& builds)
    : waiting_(builds), restartRequired_(std::ranges::any_of(builds, &SarvikUpdateBuild::restartRequired)) {
  constexpr double width = 440, iconSide = 32;
  setStyleName("dialog");
  setWidth(width);
  setTitle(SarvikSettings::sarvikName + " Update Manager");
  setStyle("verticalGap"_n, Design::margin);

  HBox* row = add(make<HBox>());
  row->setPercentWidth(100);
  row->setStyle("horizontalGap"_n, Design::gap);
  row->setStyle("verticalAlign"_n, "middle");
  row->add(makeIcon(Picture::Update, iconSide));
  progress_ = row->add(make<Text>());
  progress_->setPercentWidth(100);
  step_ = add(make<ProgressBar>());
  step_->setPercentWidth(100);
  step_->setStyle("fontSize"_n, Design::smallFont);
  step_->setStyle("themeColor"_n, Design::accent);
  step_->setIndeterminate(true);
}

static QString nameOf(const SarvikUpdateBuild& build) {
  return SarvikSettings::sarvikName + ' ' + numberToText(build.version);
}

void SarvikUpdateRunner::installNext() {
  if (waiting_.empty()) return fail();
  build_ = waiting_.back();
  waiting_.pop_back();
  progress_->setText("Downloading " + nameOf(build_));
  const QString address = SarvikSettings::updatePath + build_.path;
  if (!URLUtil::isHttpsURL(address)) return fail();
  constexpr qint64 largestBuild = 512 << 20;
  HttpClient::instance().send({.address = address, .useCache = false, .sizeLimit = largestBuild}, this,
                              [this](const HttpResponse& response) {
                                if (response.isSuccess() && !response.body.isEmpty())
                                  upload(response.body);
                                else
                                  fail();
                              });
}

void SarvikUpdateRunner::upload(const QByteArray& archive) {
  const QString& host = UserManager::instance().host();
  step_->setLabel("Uploading " + nameOf(build_) + " to " + host);
  SarvikAPI::getInstance(host, true)
      ->uploadFile(whileAlive(this, [this](const QString&) { installed(); }), "file:!", archive,
                   whileAlive(this, [this] { fail(); }), true, true);
}

void SarvikUpdateRunner::installed() {
  if (!waiting_.empty()) return installNext();
  if (restartRequired_)
    restartStation();
  else
    reloadAfter(10);
}

void SarvikUpdateRunner::restartStation() {
  step_->setLabel("Waiting for station restart...");
  const QString services = "station:|slot:/Services/PlatformServices", host = UserManager::instance().host();
  const auto target = make<SarvikDataDefinition>();
  target->setHost(host);
  target->setNavOrd(services);
  target->setData(services);
  SarvikAPI::getInstance(host, true)->invoke({}, *target, "restartStation");
  reloadAfter(60);
}

void SarvikUpdateRunner::reloadAfter(int seconds) {
  progress_->setText(
      QString("Success! %1 will refresh in %2 seconds...").arg(SarvikSettings::sarvikName).arg(seconds));
  after(seconds * 1000, this, [this] {
    PageBridge::instance().leaveTo(hostAddress(UserManager::instance().host(), "/ord?sarvik:" + build_.type));
    PopUps::remove(this);
  });
}

void SarvikUpdateRunner::fail() {
  const QString& product = SarvikSettings::sarvikName;
  PopUps::remove(this);
  Alert::show({.text = product + " update has failed! Please verify your ability to access " +
                       SarvikSettings::updateTestingUrl + " and try running the update again!",
               .title = product + " Update Failed"});
}

}  // namespace sarvik
