/*
 * Draws the logos from SVG templates and chooses the brand that fits a type of host. getResource()
 * puts the coloured mark and the edition into a template and decodes a new picture at each call,
 * so chooseFor() affects the logos that are fetched after it.
 */
#include "viewer/looks/asset_manager.h"

#include "toolkit/design/logo_mark.h"
#include "toolkit/images/image_data.h"
#include "viewer/hosts/api_initializer_manager.h"

namespace sarvik {

namespace {

constexpr auto smallLogo = R"(
  <svg xmlns="http://www.w3.org/2000/svg" width="100" height="32" viewBox="0 0 100 32">%1
    <text x="42" y="22" font-family="Liberation Sans" font-size="17" font-weight="bold" fill="#FFFFFF">Sarvik</text>
  </svg>)";

// The raw string needs a delimiter of its own because the transform below contains a bracket
// followed by a quote, which would end a plain one.
constexpr auto bigLogo = R"svg(
  <svg xmlns="http://www.w3.org/2000/svg" width="272" height="64" viewBox="0 0 272 64">
    <g transform="scale(2)">%1</g>
    <text x="80" y="32" font-family="Liberation Sans" font-size="30" font-weight="bold" fill="#FFFFFF">Sarvik</text>
    <text x="178" y="32" font-family="Liberation Sans" font-size="30" fill="#FFFFFF">Viewer</text>
    <text x="81" y="54" font-family="Liberation Sans" font-size="15" fill="#A9BCCD">%2</text>
  </svg>)svg";

}  // namespace

Value AssetManagerResourcesDefault::getResource(const QString& key) const {
  // The base brand is built without a colour and so gives no picture.
  if (color_.isNull()) return nullptr;
  const QString mark = QString(Design::logoMark).arg(color_);
  // The templates start with a line break, which is trimmed off before decoding.
  auto picture = [](const QString& drawing) { return ImageData::decode(drawing.trimmed().toUtf8()); };
  if (key == AssetManager::KV_NAV_LOGO_BIG) return picture(QString(bigLogo).arg(mark, edition_));
  if (key == AssetManager::KV_NAV_LOGO_SMALL) return picture(QString(smallLogo).arg(mark));
  return nullptr;
}

AssetManager& AssetManager::instance() {
  static AssetManager manager;
  return manager;
}

// A type that is neither of the two named here, an empty one included, gets the Orvalt brand.
void AssetManager::chooseFor(const QString& defaultApiType) {
  if (defaultApiType == ApiInitializerManager::FENNIK)
    currentResources = std::make_unique<AssetManagerResourceFennik>();
  else if (defaultApiType == ApiInitializerManager::COBBREL)
    currentResources = std::make_unique<AssetManagerResourceCobbrel>();
  else
    currentResources = std::make_unique<AssetManagerResourceOrvalt>();
}

}  // namespace sarvik
