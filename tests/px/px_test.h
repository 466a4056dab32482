#pragma once

#include "platform/fake_http.h"
#include "platform/files.h"
#include "toolkit/images/image_cache.h"
#include "toolkit/painting/compositing.h"
#include "toolkit/stage_test.h"

namespace sarvik {

// An empty page, and a network that is answered by hand.
class PxTest : public StageTest {
 protected:
  PxTest() {
    page->setWidth(400);
    page->setHeight(300);
  }

  template <class T>
  T* place(Ref<T> component, QSizeF size) {
    component->setWidth(size.width());
    component->setHeight(size.height());
    page->add(component);
    frame();
    return component;
  }

  // Pictures are kept for the life of the process, by their addresses.
  static QString newAddress() {
    static int count = 0;
    return QStringLiteral("http://host/%1.png").arg(++count);
  }
  void answer(FakeHttp::Call& call, QSize size, QColor color = Qt::red) {
    QImage image(size, QImage::Format_ARGB32);
    image.fill(color);
    HttpResponse response = FakeHttp::text({});
    response.body = encodePng(image);
    call.answer(response);
    frame();
  }

  static QColor colorAt(const Node& node, int x, int y) {
    return renderToImage(node, {x + 1, y + 1}).pixelColor(x, y);
  }
  // Of all pixels that are not transparent.
  static QRect paintedArea(const Node& node) {
    const QImage image = renderToImage(node, {400, 300});
    QRect area;
    for (int y = 0; y < image.height(); ++y)
      for (int x = 0; x < image.width(); ++x)
        if (qAlpha(image.pixel(x, y)) > 0) area |= QRect(x, y, 1, 1);
    return area;
  }

  FakeHttp http;
  Container* page = show(make<Container>());
};

}  // namespace sarvik
