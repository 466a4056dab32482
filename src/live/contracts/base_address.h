#pragma once

#include <QString>

namespace sarvik {

// A host is a server with its port and perhaps a path: "plant:8080/site". A user may put "https://" in front;
// connectors, stages and documents know it without.
QString withoutScheme(const QString& host);

// From now on everything on this host's server and port is reached by the scheme that this text asks for.
void useSchemeOf(const QString& host);

// What every address on the host begins with: "https://plant:8443/site".
QString hostBaseAddress(const QString& host);

}  // namespace sarvik
