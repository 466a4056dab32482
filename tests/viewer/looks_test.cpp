#include "toolkit/controls/buttons/button_skin.h"
#include "toolkit/design/glyph.h"
#include "viewer/controls/smooth_button.h"
#include "viewer/viewer_test.h"

namespace sarvik {
namespace {

TEST_F(ViewerTest, ChartsGetSeriesColoursAndOtherControlsKeepTheirLooks) {
  const StyleSheet& sheet = StyleSheet::instance();
  const auto* names = sheet.find("ColumnChart")->getStyle("chartSeriesStyles"_n).as<List>();
  ASSERT_EQ((*names)[1].toText(), "ColumnChartSeriesFill1");
  for (Name style : {"fill"_n, "stroke"_n, "lineStroke"_n, "areaFill"_n, "areaStroke"_n})
    EXPECT_TRUE(sheet.find(".ColumnChartSeriesFill1")->getStyle(style).isObject());
  EXPECT_EQ(make<Button>()->getStyle("skin"_n).classInfo(), &ButtonSkin::staticClass());
}

TEST_F(ViewerTest, AnIconFitsItsButton) {
  SmoothButton* button = Application::instance().add(make<SmoothButton>());
  button->setIcon(glyphIcon(Glyph::Menu, 16));
  button->setHeight(40);
  wait(100);
  EXPECT_EQ(button->iconNode()->ownSize(), QSizeF(32, 32));
}

TEST_F(ViewerTest, AComboTellsOfEveryChoiceAlsoOfTheSameOne) {
  auto* combo = Application::instance().add(make<LabeledMobileCombo>("Server"));
  QStringList told;
  for (Name event : {"valueChanged"_n, "changeValue"_n, "startSelection"_n, "endSelection"_n})
    combo->addEventListener(event, Listener(combo, [&](Event& one) { told += one.type().text(); }));
  combo->setValue("b");
  wait(100);
  EXPECT_EQ(told.join(' '), "valueChanged");
  combo->setChoices({"a", "b"});
  combo->setOpened(true);
  wait(100);
  tapText("b");
  EXPECT_EQ(told.join(' '),
            "valueChanged changeValue startSelection valueChanged changeValue endSelection endSelection");
  EXPECT_EQ(combo->selectedIndex(), 1);
}

}  // namespace

}  // namespace sarvik
