/*
 * Starts the gallery in a window or paints one page into an image file. main picks the platform
 * and creates the Qt application, then run reads the arguments, shows the page and takes one of
 * the two ways. The exit code is 2 for an unknown page and 1 for a picture that could not be
 * saved.
 */
#include <QGuiApplication>
#include <cstdio>

#include "gallery.h"
#include "toolkit/application.h"
#include "toolkit/display.h"
#include "toolkit/painting/painting.h"
#include "toolkit/stage.h"

// Shows every control in its states.
//   sarvik-gallery [PAGE]                       in a window
//   sarvik-gallery --picture FILE.png [PAGE]    as a picture, without a window

namespace sarvik::gallery {

constexpr QSize size(1280, 800);

static bool savePicture(const QString& file) {
  Display::instance().resize(size);
  QImage picture(size, QImage::Format_RGB32);
  constexpr int settled = 3;  // frames until nothing moves any more
  for (int frame = 0; frame < settled; ++frame) Frames::instance().run();
  Painting::instance().paint(picture);
  return picture.save(file);
}

static int run(QStringList arguments) {
  const bool asPicture = arguments.value(0) == QLatin1String("--picture");
  const QString file = asPicture ? arguments.value(1) : QString();
  // After "--picture out.png Text" just "Text" is left, so the page is found in the same place
  // either way.
  if (asPicture) arguments = arguments.mid(2);
  Gallery* gallery = Application::instance().add(make<Gallery>());
  if (!arguments.isEmpty() && !gallery->show(arguments.first())) {
    std::fprintf(stderr, "There is no page \"%s\".\n", qPrintable(arguments.first()));
    return 2;
  }
  if (asPicture) return savePicture(file) ? 0 : 1;
  Display::instance().open(QStringLiteral("Sarvik toolkit"), size);
  return QGuiApplication::exec();
}

}  // namespace sarvik::gallery

int main(int argc, char** argv) {
  // Qt reads this variable while the application object is built, so the raw arguments are checked
  // before that.
  if (argc > 1 && qstrcmp(argv[1], "--picture") == 0) qputenv("QT_QPA_PLATFORM", "offscreen");
  const QGuiApplication application(argc, argv);
  return sarvik::gallery::run(QGuiApplication::arguments().mid(1));
}
