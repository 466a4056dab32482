/*
 * Tests the way from a manifest of builds to an updated host: which builds are offered, in what
 * order their archives are fetched and uploaded, and when the page reload or station restart
 * follows. The fixture's fake http hands out answers on demand, its clock moves by hand, and a
 * noting host writes uploads and invocations into one list whose order is compared. The settings
 * are static, so what a test changes has to be put back before the next one starts.
 */
#include "environment/fixture.h"
#include "environment/updates/update_manager.h"
#include "environment/updates/update_runner.h"
#include "live/definitions/data_definition.h"
#include "runtime/settings/settings.h"
#include "toolkit/controls/containers/alert.h"

namespace sarvik {
namespace {

// Version 2.10 has to rank below 2.6, as the number 2.1 would: the install test takes the first
// two builds and gets 3 and 2.6.
const QString manifest = QStringLiteral(R"(<builds>
  <build version="2.6" type="viewer" path="2.6.zip"/>
  <build version="2.10" type="viewer" path="2.10.zip" restartRequired="true"/>
  <build version="3" type="viewer" path="3.zip" restartRequired="TRUE"><record>One &lt;b&gt; more</record></build>
  <build version="4" type="editor" path="4.zip"/>
  <build version="none" type="viewer" path="none.zip"/>
</builds>)");

// Takes archives, until one is too many.
class UpdatedHost : public Host {
 public:
  using Host::Host;
  void uploadFile(TextReply reply, const QString& ord, const QByteArray& data, Done failed, bool overwrite,
                  bool unzip) override {
    EXPECT_TRUE(overwrite && unzip);
    notes += ord + data;
    if (data == refused)
      failed();
    else
      reply("");
  }
  // Doesn't reply, so whatever follows a restart in these tests is driven by the clock.
  void invoke(TextReply, SarvikDataDefinition& target, const QString& action, const Value&,
              const QString&) override {
    notes += target.absoluteDataOrd() + ' ' + action;
  }
  // Matched against the uploaded bytes. The tests answer a download with the file's own name, so
  // "3.zip" here makes the second upload fail.
  QByteArray refused;
};

class Updates : public EnvironmentTest {
 protected:
  Updates() { SarvikSettings::sarvikType = "viewer"; }
  ~Updates() override {
    SarvikSettings::sarvikType = QString();
    SarvikSettings::version = "2.5";
  }
};

TEST_F(Updates, AreLookedForAtSafeAddressesAndShownWhenNewer) {
  // A plain http address must cause no request at all. The old address returns before the cases
  // below, which need a request to answer.
  const QString address = std::exchange(SarvikSettings::updateUrl, "http://builds/manifest.xml");
  SarvikUpdateManager::checkUpdate();
  EXPECT_TRUE(http.calls().empty());
  SarvikSettings::updateUrl = address;
  struct Case {
    const char* running;
    QString answer;
    bool showAlways, isShown;
  };
  // Version 3 is the newest in the manifest, so a viewer running 3 sees a window only with
  // showAlways. Unclosed markup shows nothing even then, while an empty but well-formed list does.
  for (const Case& one : {Case{"2.5", manifest, false, true},
                          {"3", manifest, false, false},
                          {"3", manifest, true, true},
                          {"2.5", "<builds>", true, false},
                          {"2.5", "<builds/>", true, true}}) {
    SarvikSettings::version = one.running;
    SarvikUpdateManager::checkUpdate(one.showAlways);
    http.last().answer(one.answer);
    EXPECT_EQ(PopUps::topmostModal() != nullptr, one.isShown);
    // Closes the window of this case, which would otherwise be taken for one of the next.
    Application::close();
  }
}

TEST_F(Updates, AreInstalledFromTheOldestOn) {
  const auto updated = make<UpdatedHost>("host");
  const std::vector<SarvikUpdateBuild> builds = readBuilds(*Xml::parse(manifest), "viewer");
  // The editor build is left out, but the viewer build whose version isn't a number stays in.
  ASSERT_EQ(builds.size(), 4u);
  EXPECT_EQ(builds[0].records, QStringList("One <b> more"));
  // This build says "TRUE"; just the lower-case "true" counts, which the restart test uses by
  // replacing it.
  EXPECT_FALSE(builds[0].restartRequired);
  const auto install = [&] {
    SarvikUpdateRunner::run({builds.begin(), builds.begin() + 2});
    // Answering the first download makes the runner request the second, so last() is a different
    // call in each round. The answer is the end of the address, such as "2.6.zip".
    for (int i = 0; i < 2; ++i) http.last().answer(http.last().request.address.section('/', -1));
  };
  install();
  EXPECT_EQ(updated->notes, QStringList({"file:!2.6.zip", "file:!3.zip"}));
  // The reload comes ten seconds after the last upload: nothing new at 9000, a third call at
  // 10000.
  clock.advance(9000);
  EXPECT_EQ(http.calls().size(), 2u);
  clock.advance(1000);
  EXPECT_EQ(http.last().request.address, "http://host/ord?sarvik:viewer");
  EXPECT_EQ(PopUps::topmostModal(), nullptr);

  updated->notes.clear();
  updated->refused = "3.zip";
  install();
  EXPECT_EQ(updated->notes, QStringList({"file:!2.6.zip", "file:!3.zip"}));
  ASSERT_TRUE(dynamic_cast<const Alert*>(PopUps::topmostModal()));
  clock.advance(100'000);
  // Three calls from the first install, reload included, and two downloads from this one.
  EXPECT_EQ(http.calls().size(), 5u) << "no reload";
}

TEST_F(Updates, RestartTheStationOnlyWhenTheUserSaysSo) {
  const auto updated = make<UpdatedHost>("host");
  SarvikUpdateManager::checkUpdate();
  http.last().answer(QString(manifest).replace("TRUE", "true"));
  press("Start Update to 3");
  press("No");
  // The restart question comes before any download, so after "No" the manifest is still the sole
  // request.
  EXPECT_EQ(http.calls().size(), 1u);
  press("Start Update to 3");
  press("Yes");
  for (int i = 0; i < 2; ++i) http.last().answer("zip");
  EXPECT_EQ(updated->notes.last(), "station:|slot:/Services/PlatformServices restartStation");
  // After a restart the reload waits 60 seconds instead of ten, and a window stays up meanwhile.
  clock.advance(59'000);
  EXPECT_TRUE(PopUps::topmostModal());
  clock.advance(1000);
  EXPECT_EQ(http.last().request.address, "http://host/ord?sarvik:viewer");
}

}  // namespace
}  // namespace sarvik
