#pragma once

#include <QStringList>
#include <optional>

namespace sarvik {

// The machine that an ord names: the local one, or one with an address.
struct OrdHost {
  std::optional<QString> ip;

  QString toText() const;
  friend bool operator==(const OrdHost&, const OrdHost&) = default;
};

// The path inside a station or server.
struct OrdSpace {
  QString scheme;
  QString prefix;  // "", "/", "//", "^" or "!"; what it means is the server's business
  QStringList path;

  QString toText() const;
  bool isSlot() const;
  // Slots, files, modules and histories; all others are one kind.
  bool isSameKind(const OrdSpace& other) const;
};

// The address of a thing on a server, taken apart: queries such as "slot:/a/b", separated by "|". Ords travel
// as texts; this is made when a part has to be looked at.
class Ord {
 public:
  static constexpr uint32_t defaultPort = 1911;

  Ord() = default;
  explicit Ord(const QString& text) { parse(text); }

  void parse(const QString& text);  // adds to the parts; an Error for a text that is no ord
  QString toText() const;           // without the view
  QString getFileName() const;      // the last part of the path; "" without one

  std::optional<OrdHost> host;
  std::optional<uint32_t> session;  // the port of the connection
  std::optional<QString> station;
  std::optional<OrdSpace> space;
  QString view = "";  // the dashboard to open there

 private:
  void apply(const QString& query);
};

// Most ords are written with or without "station:|" at their beginning, and mean the same.
QString withoutStation(const QString& ord);

}  // namespace sarvik
