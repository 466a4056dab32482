/*
 * Checks what a picture address is turned into: a factory for images of a given size, the shared
 * product icon, or nothing for empty text.
 */
#include "runtime/pictures/icon_utility.h"

#include <gtest/gtest.h>

#include "core/factory.h"
#include "runtime/settings/settings.h"
#include "toolkit/images/image.h"

namespace sarvik {
namespace {

TEST(IconUtility, MakesPicturesOfASizeAndKnowsTheProductsOwn) {
  const Value own = SarvikSettings::icon();
  // Only the end of the address is the default path, so the host in front does not matter; the
  // result is the same object, not an equal one.
  EXPECT_EQ(IconUtility::getClass("http://host/ord?" + SarvikSettings::defaultIconPath).object(),
            own.object());
  EXPECT_EQ(IconUtility::getClass(own, 16, 16).object(), own.object());
  EXPECT_TRUE(IconUtility::getClass("").isNone());

  const Ref<IFactory> icon = toFactory(IconUtility::getClass("http://host/a.png", 16, 16));
  const Ref<Object> first = icon->newInstance(), second = icon->newInstance();
  EXPECT_NE(first, second) << "a rebuilt tab shows it again";
  const auto& image = dynamic_cast<Image&>(*first);
  EXPECT_EQ(image.source().toText(), "http://host/a.png");
  EXPECT_EQ(image.explicitWidth(), 16);
  EXPECT_EQ(image.explicitHeight(), 16);
  EXPECT_FALSE(image.maintainAspectRatio()) << "it fills its size";
}

}  // namespace
}  // namespace sarvik
