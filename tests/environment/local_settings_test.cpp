/*
 * Checks which settings outlast a restart, when they announce a change and what they accept as a
 * paint. Each restart copies the store's file under the next number and opens a new store and new
 * settings on the copy. A value is therefore found again only if it had been written to the file,
 * not because an object still held it.
 */
#include <gtest/gtest.h>

#include <QTemporaryDir>

#include "core/clock.h"
#include "core/event.h"
#include "environment/preferences/local_settings.h"
#include "runtime/objects/stored_members.h"

namespace sarvik {
namespace {

class LocalSettings : public testing::Test {
 protected:
  LocalSettings() { restart(); }
  // As after a power failure: with what has reached the disk by then.
  void restart() {
    // Gives delayed writing a second to happen before the file is copied.
    clock.advance(1000);
    const QString file = folder.filePath(QString::number(++runs));
    // The old store is still open here, so whatever it would write only on closing is not in the
    // copy. On the first run there is no file "0"; the copy fails and the store starts without a
    // file.
    QFile::copy(folder.filePath(QString::number(runs - 1)), file);
    store = std::make_unique<LocalStore>(file);
    settings = make<SarvikLocalSettings>(*store);
  }

  ManualClock clock;
  QTemporaryDir folder;
  int runs = 0;
  // Declared before settings, which are built on it, and so destroyed after them.
  std::unique_ptr<LocalStore> store;
  Ref<SarvikLocalSettings> settings;
};

TEST_F(LocalSettings, SurviveARestart) {
  EXPECT_EQ(settings->asyncDeserializationMinSize(), 800'000);
  EXPECT_TRUE(settings->snappingToComponents());
  EXPECT_EQ(settings->deserializationTriggerType(), "GreenSkipFramesTrigger");
  EXPECT_EQ(settings->feedbackData(), nullptr);

  settings->setAsyncDeserializationMinSize(200'000);
  settings->setSnappingToComponents(false);
  // This switch is what changes the trigger type from GreenSkipFramesTrigger to GreenTimerTrigger
  // below.
  settings->setDeserializationPriorityToUI(true);
  settings->setFeedbackData(Record::of({{"name"_n, "Olga"}}));
  settings->setCurrentLocale("de");
  const Ref<GridSettingsModel> grid = settings->gridSettings();
  grid->setStep(20);
  settings->setGridSettings(grid);
  auto files = make<List>();
  // Two more than are kept: 17 go in and 15 come back.
  for (int i = 0; i < 17; ++i) files->add(Record::of({{"ord"_n, i}}));
  settings->setRecentOpenedFiles(files);
  restart();
  EXPECT_EQ(settings->asyncDeserializationMinSize(), 200'000);
  EXPECT_FALSE(settings->snappingToComponents());
  EXPECT_EQ(settings->deserializationTriggerType(), "GreenTimerTrigger");
  EXPECT_EQ(settings->feedbackData()->get("name"_n).toText(), "Olga");
  EXPECT_EQ(settings->currentLocale(), "de");
  EXPECT_EQ(settings->gridSettings()->step(), 20);
  // The type was never set, so its default has to survive beside the stored step.
  EXPECT_EQ(settings->gridSettings()->type(), "Dot");
  EXPECT_EQ(settings->recentOpenedFiles()->size(), 15u);
}

TEST_F(LocalSettings, TellOfChangesOnly) {
  QStringList changed;
  settings->addEventListener("propertyChange"_n, Listener(settings, [&](Event& event) {
                               changed += static_cast<PropertyChangeEvent&>(event).property().text();
                             }));
  // Brings no event because the value is false already; of the three calls only the second changes
  // anything.
  settings->setCreateAll(false);
  settings->setCreateAll(true);
  settings->setCreateAll(true);
  settings->setPdfSettings(settings->pdfSettings());  // a record may have changed inside
  EXPECT_EQ(changed, QStringList({"createAll", "pdfSettings"}));
}

TEST_F(LocalSettings, KeepPaintsAndNothingElse) {
  const auto fill = make<LinearGradient>();
  fill->setAngle(90);
  fill->setEntries(make<List>(std::vector<Value>{make<GradientEntry>(1, 0), make<GradientEntry>(2, 1)}));
  settings->setDefaultFill(fill);
  restart();
  const Ref<IFill> kept = settings->defaultFill();
  ASSERT_TRUE(dynamic_cast<LinearGradient*>(kept.get()));
  EXPECT_EQ(kept->get("angle"_n).toNumber(), 90);
  EXPECT_EQ(kept->get("entries"_n).as<List>()->items()[1].as<GradientEntry>()->color(), 2u);
  settings->setDefaultFill({});
  EXPECT_EQ(settings->defaultFill(), nullptr);
  // Goes past the typed setter and stores a record that names a class which is no paint. The
  // getter must answer null instead of handing out such an object.
  settings->setValue("defaultFill"_n, Record::of({{"class"_n, "Timer"}, {"delay"_n, 1}}));
  EXPECT_EQ(settings->defaultFill(), nullptr);
}

}  // namespace
}  // namespace sarvik
