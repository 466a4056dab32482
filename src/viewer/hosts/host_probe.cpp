#include "viewer/hosts/host_probe.h"

#include <QUrl>

#include "live/contracts/base_address.h"

namespace sarvik {

static constexpr QLatin1String markerFile("/kvAuth.xml");

void HostProbe::start(const QString& host, Done done) {
  constexpr double patience = 4000;
  const auto probe = make<HostProbe>();
  probe->host_ = host;
  probe->done_ = std::move(done);
  probe->limit_ = after(patience, nullptr, [probe] { probe->end(); });  // which also keeps it alive
  // A bare host is asked by plain HTTP, whatever an earlier login to it used.
  probe->ask((withoutScheme(host) == host ? "http://" + host : host) + markerFile);
}

// Redirects are followed here: one to HTTPS counts even when nothing answers there.
void HostProbe::ask(const QString& address) {
  const HttpRequest request{.address = address,
                            .sendCookies = false,
                            .storeCookies = false,
                            .useCache = false,
                            .redirects = HttpRequest::Redirects::None};
  call_ = HttpClient::instance().send(request, this,
                                      [this](const HttpResponse& response) { answered(response); });
}

void HostProbe::answered(const HttpResponse& response) {
  constexpr int mostRedirects = 5;
  const QString location = response.status / 100 == 3 ? response.header("Location") : QString();
  if (!location.isEmpty() && ++redirects_ <= mostRedirects) {
    const QUrl source(response.address), target = source.resolved(QUrl(location));
    if (source.scheme() == u"http" && target.scheme() == u"https") noteSecureTarget(target);
    if (target.scheme() == u"https" || target.scheme() == source.scheme())
      return ask(target.toString(QUrl::FullyEncoded | QUrl::RemoveFragment));
  }
  result_.hasAnswered = response.end == HttpResponse::End::Complete && response.status < 500;
  const Ref<Xml> root = response.isSuccess() ? Xml::tryParse(QString::fromUtf8(response.body)) : nullptr;
  if (root && root->name() == u"OrvaltAuth" && root->uri().isEmpty()) result_.marker = root;
  end();
}

// Some other page on another server, a portal for instance, is not where the password belongs.
void HostProbe::noteSecureTarget(const QUrl& target) {
  const bool isSameHost =
      target.host() == QUrl(hostBaseAddress(host_)).host() || target.path().endsWith(markerFile);
  const QString path = host_.contains(u'/') ? host_.mid(host_.indexOf(u'/')) : QString();
  result_.securedHost = "https://" + (isSameHost ? target.authority().section(u'@', -1) + path : host_);
}

void HostProbe::end() {
  const Ref<HostProbe> kept = this;
  limit_.cancel();
  call_->cancel();
  done_(result_);
}

}  // namespace sarvik
