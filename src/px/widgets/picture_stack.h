#pragma once

#include <map>

#include "toolkit/container.h"
#include "toolkit/images/image.h"

namespace sarvik {

// Pictures of one widget that lie in one place, unscaled and centred; at most one of them shows. All are
// loaded when they are named, so that showing another costs nothing. "complete" follows each load.
class PictureStack : public Container {
 public:
  // Which part is seen of a picture that is larger than the stack.
  enum class Keep : uint8_t { Middle, TopLeft };

  explicit PictureStack(Keep keep);

  void load(int index, const QString& asset);  // one that cannot be resolved changes nothing
  void unloadFrom(int index);
  bool hasPicture(int index) const;
  void show(int index);  // for an index without picture, nothing
  QSizeF largestSize() const;

 protected:
  void updateDisplay(QSizeF size) override;

 private:
  void loaded();

  std::map<int, Ref<Image>> loaders_;
  WeakRef<Image> shown_;
  Keep keep_;
};

}  // namespace sarvik
