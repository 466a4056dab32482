#include "environment/host_address.h"

#include "live/contracts/api.h"
#include "live/contracts/base_address.h"
#include "runtime/texts/url_util.h"

namespace sarvik {

QString hostAddress(const QString& host, const QString& path) {
  const bool isSecure = URLUtil::isHttpsURL(SarvikAPI::getInstance(host)->getResourceUrl("file:!"));
  return hostBaseAddress(isSecure ? "https://" + host : host) + path;
}

}  // namespace sarvik
