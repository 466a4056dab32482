#pragma once

#include <QByteArray>
#include <QString>
#include <cstdint>

namespace sarvik::host {

// What can be wrong with a host. See TestHost::setTrouble.
struct Trouble {
  enum class Kind : uint8_t {
    None,
    // The request is carried out, but its answer
    Slow,     // comes late
    Silent,   // never comes
    Cut,      // ends in the middle, and the connection with it
    Altered,  // has `content` in the place of what `pattern` finds
    // The request is not carried out. The answer is
    Status,   // an error status
    Content,  // something else than was asked for
    Closed,   // none: the connection ends, as an idle one may
    Moved,    // a redirect with `status` to the address in `content`
    Bloated,  // a few hundred kilobytes that unpack to 200 MB
    // The sessions that were open when it began are refused; new logins work. Files need one too when the
    // address names them.
    Expired
  };
  // How a request without a session is answered.
  enum class Refusal : uint8_t { Status, LoginPage, Redirect, Nothing, ErrorRoot };

  Kind kind = Kind::None;
  QString address;  // the end of the addresses concerned, as "data.php"; empty: all of them
  int times = 0;    // how many requests it concerns; 0: all until it is switched off
  int milliseconds = 3000;
  int status = 500;
  QByteArray content = "<html><p>Closed for maintenance";
  QByteArray containing;  // only requests whose unpacked body holds this: "GetValueHistory"
  QString pattern;        // a regular expression
  Refusal refusal = Refusal::Status;
};

}  // namespace sarvik::host
