#include <gtest/gtest.h>

#include "core/error.h"
#include "live/ords/ord_utils.h"

namespace sarvik {
namespace {

QString parseError(const QString& text) {
  try {
    Ord{text};
  } catch (const Error& error) {
    return error.text();
  }
  return {};
}

TEST(Ord, PrintsWhatItWasReadFrom) {
  const struct {
    const char *text, *printed, *view, *fileName;
  } cases[] = {
      {"local:|fox:|station:|slot:/Services/PlatformServices",
       "local:|fox:1911|station:|slot:/Services/PlatformServices", "", "PlatformServices"},
      {"station:|slot:/a/b|kvml:Main", "station:|slot:/a/b", "Main", "b"},
      {"ip:10.0.0.5|fox:4911|file:!packs/icons/t/table.png",
       "ip:10.0.0.5|fox:4911|file:!packs/icons/t/table.png", "", "table.png"},
      {"slot:a/b", "slot:a/b", "", "b"},
      {"slot:", "slot:", "", ""},
      {"slot:/a/", "slot:/a/", "", ""},
      {"station:|expr:/a|b", "expr:/a|b", "", "a|b"},
      {"", ":", "", ""},
      {"fox:abc", "fox:", "", ""},
      {"a:b:c", "a:b:c", "", "b:c"},
      {"slot:/a|slot:/b", "slot:/b", "", "b"},
      {"module://icons/x16/folder.png", "module://icons/x16/folder.png", "", "folder.png"},
      {"station:", "station:", "", ""},
  };
  for (const auto& c : cases) {
    const Ord ord(QString(c.text));
    EXPECT_EQ(ord.toText(), c.printed);
    EXPECT_EQ(ord.view, c.view) << c.text;
    EXPECT_EQ(ord.getFileName(), c.fileName) << c.text;
  }
  EXPECT_EQ(parseError({}), "Cannot parse NULL value");
  EXPECT_EQ(parseError("local:|ip:x"), "Host query has been defined: local:");
  EXPECT_EQ(parseError("fox:|fox:1"), "Session already exists for this ORD: fox:1911");
  EXPECT_EQ(parseError("module:!lib"), "ORD prefix '!' is invalid");
}

TEST(OrdUtils, KnowsRelativeOrds) {
  for (const char* text : {"slot:a/b", "slot:", "station:|slot:a", "slot://a", "file:x/y"})
    EXPECT_TRUE(OrdUtils::isOrdRelative(Ord(QString(text)))) << text;
  for (const char* text :
       {"slot:/a/b", "station:|slot:/a", "station:|slot://a", "file:!packs/x.png", "history:/a/b",
        "module://icons/x16/folder.png", "file:", "sarvikHome:", "", "station:", "kvml:Main"})
    EXPECT_FALSE(OrdUtils::isOrdRelative(Ord(QString(text)))) << text;
}

TEST(OrdUtils, MakesOrdsAbsoluteAndRelative) {
  const struct {
    const char *ord, *base, *absolute;
  } absolute[] = {
      {"slot:c/d", "station:|slot:/a/b", "station:|slot:/a/b/c/d"},
      {"slot:c|kvml:Main", "station:|slot:/a/b|kvml:Other", "station:|slot:/a/b/c|kvml:Main"},
      {"slot:", "local:|fox:|station:|slot:/a", "local:|fox:1911|station:|slot:/a"},
      {"slot:c", "station:|slot:/a/", "station:|slot:/a//c"},
      {"file:x/y", "file:!a", "file:!a/x/y"},
      {"slot:c", "file:!a", "slot:c"},
      {"slot:/c", "station:|slot:/a", "slot:/c"},
      {"slot:c", nullptr, "slot:c"},
  };
  for (const auto& c : absolute) EXPECT_EQ(OrdUtils::getAbsoluteOrdFor(c.ord, c.base), c.absolute) << c.ord;
  EXPECT_EQ(OrdUtils::getAbsoluteOrdFor("slot:c", "slot:/a/b", true), "station:|slot:/a/b/c");

  const struct {
    const char *ord, *base, *relative;
  } relative[] = {
      {"station:|slot:/a/b/c/d", "station:|slot:/a/b", "slot:c/d"},
      {"station:|slot:/a/b", "station:|slot:/a/b", "slot:"},
      {"station:|slot:/a/b/c|kvml:Main", "station:|slot:/a/b", "slot:c|kvml:Main"},
      {"station:|slot:/a/x", "station:|slot:/a/b", "station:|slot:/a/x"},
      {"station:|slot:/a", "station:|slot:/a/b", "station:|slot:/a"},
      {"station:|slot:/a/b", "local:|fox:|station:|slot:/a", "slot:b"},
      {"ip:x|station:|slot:/a/b", "local:|station:|slot:/a", "ip:x|station:|slot:/a/b"},
  };
  for (const auto& c : relative) EXPECT_EQ(OrdUtils::getRelativeOrdFor(c.ord, c.base), c.relative) << c.ord;
}

TEST(OrdUtils, ComparesPathsPartByPart) {
  EXPECT_TRUE(OrdUtils::isRelativeTo("station:|slot:/a/b/c", "station:|slot:/a/b"));
  EXPECT_FALSE(OrdUtils::isRelativeTo("station:|slot:/a/bc", "station:|slot:/a/b"));
  EXPECT_FALSE(OrdUtils::isRelativeTo("local:|local:", "station:|slot:/a/b"));
  EXPECT_EQ(OrdUtils::replaceStrict("station:|slot:/a/b/c", "station:|slot:/a/b", "station:|slot:/z"),
            "station:|slot:/z/c");
  EXPECT_EQ(OrdUtils::replaceStrict("station:|slot:/a/bc", "station:|slot:/a/b", "station:|slot:/z"),
            "station:|slot:/a/bc");
  EXPECT_TRUE(OrdUtils::isOrdRelativeTo("station:|slot:/b/c", "station:|slot:/a/b/c"));
  EXPECT_FALSE(OrdUtils::isOrdRelativeTo("station:|slot:/a/b", "station:|slot:/a/b/c"));
  EXPECT_EQ(OrdUtils::getStationAndSlotOrdOnly("local:|fox:|station:|slot:/a/b|kvml:Main"),
            "station:|slot:/a/b");
  EXPECT_TRUE(OrdUtils::getStationAndSlotOrdOnly("").isNull());
}

}  // namespace
}  // namespace sarvik
