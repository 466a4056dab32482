#pragma once

#include "toolkit/controls/containers/divided_box.h"

namespace sarvik {

// The divided boxes of dashboards, under the names by which themes style them.

class KvSkinedDividedBox : public DividedBox {
  KV_OBJECT(KvSkinedDividedBox)

 public:
  using DividedBox::DividedBox;

 protected:
  Ref<BoxDivider> makeDivider() const override;
};

class KvSkinedVDividedBox : public KvSkinedDividedBox {
  KV_OBJECT(KvSkinedVDividedBox)

 public:
  void setDirection(const QString&) override {}
};

class KvSkinedHDividedBox : public KvSkinedDividedBox {
  KV_OBJECT(KvSkinedHDividedBox)

 public:
  KvSkinedHDividedBox() : KvSkinedDividedBox(QStringLiteral("horizontal")) {}
  void setDirection(const QString&) override {}
};

class KvSkinedBoxDivider : public BoxDivider {
  KV_OBJECT(KvSkinedBoxDivider)
};

}  // namespace sarvik
