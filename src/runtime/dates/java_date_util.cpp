/*
 * Turns a station's short timestamp into an instant in UTC. A pattern splits the text, two tables
 * translate the month and the zone name, and the clock time is first read as if it were UTC and
 * then shifted by the zone's hours. Both tables and the pattern are built on the first call and
 * shared by later ones.
 */
#include "runtime/dates/java_date_util.h"

#include <QHash>
#include <QRegularExpression>

#include "core/calendar.h"

namespace sarvik::JavaDateUtil {

namespace {

// Hours ahead of UTC. Some of these stand for other zones elsewhere; stations mean the ones here.
constexpr struct {
  double hours;
  const char* names;
} zones[] = {
    {-12, "Y"},
    {-11, "NUT SST X"},
    {-10, "CKT HAST TAHT TKT W"},
    {-9.5, "MART"},
    {-9, "AKST GAMT HADT HNY V"},
    {-8, "AKDT HAY HNP PST PT U"},
    {-7, "HAP HNR MST PDT T"},
    {-6, "CST EAST GALT HAR HNC MDT S"},
    {-5, "CDT COT EASST ECT EST ET HAC HNE PET R"},
    {-4.5, "HLV VET"},
    {-4, "AMT AST BOT CLT EDT FKT GYT HAE HNA PYT Q"},
    {-3.5, "HNT NST"},
    {-3, "ADT AMST ART BRT CLST FKST GFT HAA P PMST PYST SRT UYT WGT"},
    {-2.5, "HAT NDT"},
    {-2, "BRST FNT O PMDT UYST WGST"},
    {-1, "AZOT CVT EGT N"},
    {0, "AZOST EGST GMT WET WT Z"},
    {1, "A BST CET IST WAT WEST"},
    {2, "B CAT CEST EET SAST WAST"},
    {3, "C EAT EEST IDT MSK"},
    {3.5, "IRST"},
    {4, "AZT D GET GST KUYT MSD MUT RET SAMT SCT"},
    {4.5, "AFT IRDT"},
    {5, "AQTT AZST E MAWT MVT PKT TFT TJT TMT UZT YEKT"},
    {5.75, "NPT"},
    {6, "ALMT BTT F IOT KGT NOVT OMST YEKST"},
    {6.5, "CCT MMT"},
    {7, "CXT DAVT G HOVT ICT KRAT NOVST OMSST WIB"},
    {8, "BNT CAST H HKT IRKT KRAST MYT PHT SGT ULAT WITA WST"},
    {9, "I IRKST JST KST PWT TLT WDT WIT YAKT"},
    {10, "ChST K PGT VLAT YAKST YAPT"},
    {10.5, "LHST"},
    {11, "L LHDT MAGT NCT PONT SBT VLAST VUT"},
    {11.5, "NFT"},
    {12, "ANAST ANAT FJT GILT M MAGST MHT NZST PETST PETT TVT WFT"},
    {12.75, "CHAST"},
    {13, "FJST NZDT PHOT"},
    {13.75, "CHADT"},
    {14, "LINT"},
};

const QHash<QString, double>& hoursByZone() {
  static const auto table = [] {
    QHash<QString, double> table;
    // insert() overwrites, so of a name listed twice the later row would count.
    for (const auto& zone : zones)
      for (const QString& name : QString::fromLatin1(zone.names).split(u' ')) table.insert(name, zone.hours);
    return table;
  }();
  return table;
}

}  // namespace

Date parseRazorudDate(const QString& text) {
  constexpr Date none{std::numeric_limits<double>::quiet_NaN()};
  static const QStringList months =
      QStringLiteral("JAN FEB MAR APR MAY JUN JUL AUG SEP OCT NOV DEC").split(u' ');
  // Anchored, so text before or after the timestamp makes it fail.
  static const QRegularExpression form(QRegularExpression::anchoredPattern(
      QStringLiteral(R"((\d{1,2})-(\w{3})-(\d{1,2}) (\d{1,2}):(\d\d) (\w\w) (\w+))")));
  const auto match = form.match(text);
  if (!match.hasMatch()) return none;
  // indexOf() gives -1 for an unknown month, which the added one turns into 0.
  const int month = int(months.indexOf(match.captured(2))) + 1;
  const auto zone = hoursByZone().find(match.captured(7));
  if (month == 0 || zone == hoursByZone().end()) return none;

  const auto field = [&match](int i) { return match.capturedView(i).toInt(); };
  int hour = field(4);
  // 12:05 AM is hour 0 and 12:05 PM stays 12, while 3:45 PM becomes 15.
  if (hour == 12 && match.capturedView(6) == u"AM") hour = 0;
  if (hour != 12 && match.capturedView(6) == u"PM") hour += 12;
  const Date date = dateOf({2000 + field(3), month, field(1), hour, field(5)}, Zone::Utc);
  // Hours ahead of UTC are positive, so they are subtracted: 3:45 PM EST was read as 15:45, and
  // taking away -5 hours gives 20:45 UTC.
  return {date.time - *zone * 3'600'000};
}

}  // namespace sarvik::JavaDateUtil
