/*
 * Checks how a user's galleries of colors and gradients are loaded from the host, merged with what
 * was added meanwhile, and stored with a backup. logInAs() makes a manager follow a user and waits
 * for the file; store() saves and waits long enough for the upload. held() gives the presets in
 * order as "name=color". A new manager in the middle of a test stands for a new run, so what it
 * holds can only come from the host.
 */
#include "dashboards/dashboard_test.h"
#include "dashboards/hosts_are_stations.h"
#include "environment/galleries/colors_gallery_manager.h"
#include "environment/galleries/gradients_gallery_manager.h"
#include "environment/users/user_manager.h"
#include "runtime/objects/members.h"

namespace sarvik {
namespace {

struct Galleries : DashboardTest {
  const QString path = "usr/operator/colorPresets.xml";
  // The root element is named differently from the broken file's below, and the presets are still
  // read.
  const QByteArray ownFile = R"(<Any><Pattern name="sky" color="255"/><Pattern name="ink" color="1"/></Any>)";
  Ref<ColorsGalleryManager> colors = make<ColorsGalleryManager>();

  void logInAs(const QString& login) {
    colors->follow(host.address(), login);
    wait(500);
  }
  void add(const QString& name, uint32_t color) { colors->addColor(*make<ColorsGalleryItem>(color, name)); }
  void store() {
    colors->storeUserGallery();
    wait(8000);
  }
  QString held() const {
    QStringList presets;
    for (const Value& item : colors->colors()->toArray())
      presets += textOf(item.object(), "colorName"_n) + '=' + textOf(item.object(), "color"_n);
    return presets.join(u',');
  }
};

TEST_F(Galleries, KeepOneBackupAndWhatWasAddedBeforeTheAnswer) {
  host.setFile(path, ownFile);
  colors->follow(host.address(), "operator");
  // Added before the file has arrived. It goes behind the presets of the file, while "sky" below
  // replaces the entry of that name in its place.
  add("early", 7);
  wait(500);
  add("sky", 9);
  EXPECT_EQ(held(), "sky=9,ink=1,early=7");
  store();
  colors->removeColor("ink");
  store();
  // Two stores have run, yet the backup is still the file as it was before the first.
  EXPECT_EQ(host.file("usr/operator/colorPresets.bak"), ownFile);

  logInAs("guest");
  // This user has no file and gets the two defaults, 0x333333 and 0x666666.
  EXPECT_EQ(held(), "color 1=3355443,color 2=6710886");
  logInAs("operator");
  EXPECT_EQ(held(), "sky=9,early=7");
  host.resetCounts();
  // Removing an unknown name changes nothing, so the store must not send a request.
  colors->removeColor("unknown");
  store();
  EXPECT_EQ(host.requests("/modules/orvalt/web/file.php"), 0);
}

TEST_F(Galleries, NeverOverwriteWhatTheyCouldNotReadNorForgetWhatTheyCouldNotWrite) {
  host.setFile(path, "<ColorsGallery><Pattern");
  logInAs("operator");
  add("mine", 2);
  store();
  EXPECT_EQ(held(), "mine=2");
  // The file is cut off and can't be read, so it stays untouched although a preset was added.
  EXPECT_EQ(host.file(path), "<ColorsGallery><Pattern");

  host.setFile(path, ownFile);
  // First every request fails, then just those that contain "Pattern", which is the upload of the
  // presets themselves.
  host.setTrouble({.kind = host::Trouble::Kind::Status});
  store();
  EXPECT_EQ(host.file(path), ownFile);
  host.setTrouble({.kind = host::Trouble::Kind::Status, .containing = "Pattern"});
  store();
  EXPECT_FALSE(host.file(path).contains("mine"));
  host.clearTrouble();
  // Nothing is added again: the failed presets are still waiting to be stored, and those of the
  // file are kept beside them.
  store();
  colors = make<ColorsGalleryManager>();
  logInAs("operator");
  EXPECT_EQ(held(), "sky=255,ink=1,mine=2");
}

TEST_F(Galleries, ComeBackFromTheBackupAfterAFailedUploadButNotWhenEmptied) {
  host.setFile(path, ownFile);
  logInAs("operator");
  add("lost", 2);
  host.setTrouble({.kind = host::Trouble::Kind::Status, .containing = "Pattern"});
  store();
  host.clearTrouble();
  colors = make<ColorsGalleryManager>();
  logInAs("operator");
  // "lost" never reached the host, so the backup brings back the two older presets.
  EXPECT_EQ(held(), "sky=255,ink=1");

  for (const char* name : {"sky", "ink"}) colors->removeColor(name);
  store();
  EXPECT_EQ(host.file("usr/operator/colorPresets.bak"), ownFile);
  logInAs("operator");
  // An emptied gallery gives the defaults, although the backup still has sky and ink.
  EXPECT_EQ(held(), "color 1=3355443,color 2=6710886");
}

// The base classes are constructed in this order, so HostsAreStations is in place before the
// fixture of Galleries is built.
struct StationGalleries : HostsAreStations, Galleries {};

TEST_F(StationGalleries, AreKeptFromRunToRun) {
  for (const char* name : {"first", "second"}) {
    colors = make<ColorsGalleryManager>();
    logInAs("operator");
    add(name, 5);
    store();
  }
  colors = make<ColorsGalleryManager>();
  logInAs("operator");
  // The defaults were stored with the first preset, so they stay in front of both.
  EXPECT_EQ(held(), "color 1=3355443,color 2=6710886,first=5,second=5");
}

TEST_F(Galleries, AreLoadedWhenTheUserArrives) {
  host.setFile(path, ownFile);
  UserManager::instance().start();
  wait(500);
  colors = &ColorsGalleryManager::instance();
  EXPECT_EQ(held(), "sky=255,ink=1");
  EXPECT_EQ(GradientsGalleryManager::instance().gradients()->length(), 2);
}

TEST_F(Galleries, GradientsComeBackWithWholeRatios) {
  const auto gradients = make<GradientsGalleryManager>();
  gradients->follow(host.address(), "operator");
  wait(500);
  const auto half = make<GradientInfo>();
  // The ratio 0.5 of 255 is 127.5 and comes back as the whole number 127.
  half->addStop({0xFF0000, 0.25, 0.5});
  gradients->addGradient(*make<GradientsGalleryItem>(half, "Simple gray"));
  gradients->storeUserGallery();
  wait(8000);
  gradients->loadUserGallery();
  wait(500);
  QStringList read;
  for (const Value& item : gradients->gradients()->toArray()) {
    const GradientInfo& info = *item.as<GradientsGalleryItem>()->gradientInfo();
    read += info.colors()->toText() + ' ' + info.alphas()->toText() + ' ' + info.ratios()->toText();
  }
  EXPECT_EQ(read, QStringList({"16711680 0.25 127", "13369344,13434624,3381504 1,1,1 0,128,255"}));
}

}  // namespace
}  // namespace sarvik
