#pragma once

#include <QByteArray>
#include <QString>
#include <cstdint>

namespace sarvik::host {

// What can be wrong with a host. One trouble at a time; see TestHost::setTrouble.
struct Trouble {
  enum class Kind : uint8_t {
    None,
    // The request is carried out, but its answer
    Slow,    // comes late
    Silent,  // never comes
    Cut,     // ends in the middle, and the connection with it
    // The request is not carried out. The answer is
    Status,   // an error status
    Content,  // something else than was asked for
    // The sessions that were open when it began are refused; new logins work.
    Expired
  };

  Kind kind = Kind::None;
  QString address;  // the end of the addresses concerned, as "data.php"; empty: all of them
  int times = 0;    // how many requests it concerns; 0: all until it is switched off
  int milliseconds = 3000;
  int status = 500;
  QByteArray content = "<html><p>Closed for maintenance";
};

}  // namespace sarvik::host
