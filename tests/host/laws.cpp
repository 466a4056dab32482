/*
 * Computes what the points of a sample building show at a given time. Each law is a function of a
 * Moment and keeps no state, so that values follow from the time, the seeds and the other points.
 * A law that reads a neighbour through of() follows commands to it; one that calls another law's
 * function directly gets the uncommanded value. lawNamed() hands the laws out by name.
 */
#include "host/laws.h"

#include <cmath>

#include "host/building.h"

namespace sarvik::host {

namespace {

constexpr qint64 anHour = 3'600'000;

double percent(double value) {
  return std::clamp(value, 0.0, 100.0);
}

// --- the air handler: it mixes fresh air into what returns, and heats or cools that to its set point ---

constexpr double degreesPerPercent = 0.12;  // of a valve

double fanSpeed(const Moment& now) {
  // A stopped fan counts as 0 and makes the speed 0. A running one turns at about 48 in an empty
  // building and 82 in a full one.
  return now.of("SupplyFan") * (48 + 34 * now.busy() + 1.5 * now.noise());
}

// The filters are changed every six weeks, which is a few days too late.
double filterPressure(const Moment& now) {
  const double dirt = std::fmod(now.days, 42) / 42;
  // At a fan speed of 80 this climbs from 130 to 260 within 42 days, then drops back; after 21
  // days it is 195, and at half that speed 97.5.
  return (130 + 130 * dirt) * now.of("FanSpeed") / 80;
}

double returnAir(const Moment& now) {
  return 21.1 + 0.9 * now.busy() + 0.4 * now.sun() + 0.08 * now.drift(40, 0.6);
}

double mixedAir(const Moment& now) {
  // The share of fresh air is 45 percent in an empty building and 55 in a full one: 22 degrees
  // returning and 10 outdoors then mix to 15.4.
  return std::lerp(returnAir(now), now.outdoors(), 0.45 + 0.1 * now.busy());
}

double heatingValve(const Moment& now) {
  // One percent for each 0.12 degrees that are missing, so the valve is fully open at 12. With
  // 15.4 degrees mixed and a set point of 18 it opens to about 21.7 percent. The cooling valve
  // takes the opposite difference, so without commands at most one of the two is open.
  return now.of("SupplyFan") * percent((now.of("SupplySetpoint") - mixedAir(now)) / degreesPerPercent);
}

double coolingValve(const Moment& now) {
  return now.of("SupplyFan") * percent((mixedAir(now) - now.of("SupplySetpoint")) / degreesPerPercent);
}

double supplyAir(const Moment& now) {
  // Undoes the valves' formula: 15.4 degrees and 21.7 percent of heating give 18 again. As the
  // valves are read through of(), a command to one moves the air away from the set point, and so
  // does a need of more than 12 degrees.
  const double treatment = degreesPerPercent * (now.of("HeatingValve") - now.of("CoolingValve"));
  return mixedAir(now) + now.of("SupplyFan") * treatment + 0.25 * now.noise();
}

double airMode(const Moment& now) {
  // The order is that of the point's states, since a law gives a state's position.
  enum { Off, Ventilation, NightPurge, Cooling };
  if (now.of("SupplyFan") == 0) return Off;
  // The comparison with 0 is exact because percent() cuts anything negative to 0.
  if (now.of("CoolingValve") == 0) return Ventilation;
  return now.hour < 5 ? NightPurge : Cooling;
}

// --- the chillers: server rooms need them all year; each night another one rests ---

constexpr double kilowattsPerPercent = 2;  // of a chiller's load

// In percent of what all three can do.
double coolingDemand(const Moment& now) {
  const double heat = ramp(now.outdoors(), 6, 30), busy = now.busy();
  // At 18 degrees outdoors the ramp is at 0.5, so a full building needs 22 + 16 + 0.5 * 52 = 64.
  // The sum stays below 92, even with both drifts at their highest.
  return 22 + 16 * busy + heat * (32 + 20 * busy) + now.drift(20, 0.7) + 0.3 * now.drift(0.1, 0.7);
}

bool isNight(const Moment& now) {
  return now.hour < 5;
}

int restingChiller(const Moment& now) {
  // Chillers 1, 2 and 3 take turns by the number of the day. 0 stands for none and matches no
  // chiller.
  return isNight(now) ? int(now.days) % 3 + 1 : 0;
}

double chillerRuns(const Moment& now) {
  // The last character of the folder's path is the chiller's number.
  return now.point.parent->path.back().digitValue() != restingChiller(now);
}

// Those that run share the whole demand.
double chillerLoad(const Moment& now) {
  // The three parts add up to 3, so that by day the loads add up to three times the demand. The 0
  // in front lets "none resting" serve as an index.
  constexpr double parts[] = {0, 1.1, 1, 0.9};  // of none, and of the three
  const double part = parts[now.point.parent->path.back().digitValue()];
  // For a demand of 50 the loads are 55, 50 and 45 by day. With chiller 1 at rest the others
  // divide by 1.9 and take 78.9 and 71.1, again 150 together.
  return now.of("Running") * percent(3 * coolingDemand(now) * part / (3 - parts[restingChiller(now)]));
}

double leavingWater(const Moment& now) {
  return now.of("Setpoint") + (now.of("Running") == 0 ? 4 : 0) + 0.2 * now.noise();
}

double enteringWater(const Moment& now) {
  return now.of("LeavingTemp") + now.of("Running") * 2.5 + 0.05 * now.of("Load");
}

double basinWater(const Moment& now) {
  return 20 + 0.2 * now.outdoors() + 0.08 * coolingDemand(now) - 2 * now.of("Fan") + 0.2 * now.noise();
}

// --- rooms ---

double roomAir(const Moment& now) {
  // The last two characters of the path are the room's number; above 36 the sun warms it three
  // times as much.
  const bool facesSouth = QStringView(now.point.parent->path).right(2).toInt() > 36;
  // Luck lasts all day, so a valve sticks for a whole day, in about 6 of 1000 rooms. Half the seed
  // keeps this draw apart from the one busy() makes with the full seed.
  const bool valveSticks = now.luck(now.seed() / 2) < 0.006;
  // Rises from 8 to 12, stays at 2.4 degrees until 15 and is gone by 19.
  const double overheating = valveSticks ? 2.4 * (ramp(now.hour, 8, 12) - ramp(now.hour, 15, 19)) : 0;
  return now.of("Setpoint") - 1.2 + 1.3 * now.seed() + 0.8 * now.busy(now.seed()) +
         (facesSouth ? 0.45 : 0.15) * now.sun() + overheating + 0.1 * now.drift(150, now.seed()) +
         0.04 * now.noise();
}

double occupied(const Moment& now) {
  // The drift is moved to 0 to 1 and compared with how busy it is: at night nothing is below 0, so
  // the room is empty; at full attendance it is taken while the drift is below 0.6.
  return 0.5 + 0.5 * now.drift(45, now.seed()) < 0.8 * now.busy(now.seed());
}

double carbonDioxide(const Moment& now) {
  const double crowd = 0.7 + 0.3 * now.drift(90, now.seed());
  return 430 + 40 * now.seed() + 460 * now.busy(now.seed()) * crowd + 8 * now.noise();
}

double roomValve(const Moment& now) {
  // 3 percent for each degree that it is colder than 15 outdoors, and 25 for each that the room
  // lacks: 5 degrees outdoors and a room one degree too cold give 55.
  return percent(3 * (15 - now.outdoors()) + 25 * (now.of("Setpoint") - now.of("Temperature")));
}

// The sum over the rooms of the point's floor.
template <class Measure>
double overRooms(const Moment& now, Measure measure) {
  double sum = 0;
  for (const auto& room : now.point.parent->children)
    if (!room->point) sum += measure(*now.building.find(room->path + "/Temperature"));
  return sum;
}

double floorAir(const Moment& now) {
  // Sum divided by count, so the floor must have at least one room.
  return overRooms(now, [&](const Node& sensor) { return now.building.number(sensor, now.time); }) /
         overRooms(now, [](const Node&) { return 1; });
}

double roomsTooWarm(const Moment& now) {
  return overRooms(
      now, [&](const Node& sensor) { return now.building.number(sensor, now.time) > sensor.point->high; });
}

// --- meters: the main supply is the sum of its four feeders ---

double officeShare(const Moment& now, double seed) {
  return 0.55 + 0.95 * now.busy(seed) + 0.04 * now.drift(20, seed) + 0.01 * now.drift(0.1, seed);
}

double powerOfTenant(const Moment& now, const Node& meter) {
  constexpr double means[] = {52, 44, 62, 24, 36, 30, 20, 68};
  // The path must end in a digit from 1 to 8. Meter 3 has 62, which a full office raises by 1.5 to
  // 93. The meter's own seed is used, not that of the point asking, so that the feeder's sum
  // agrees with the tenants' meters.
  return means[meter.path.back().digitValue() - 1] * officeShare(now, meter.seed);
}

double tenantPower(const Moment& now) {
  return powerOfTenant(now, *now.point.parent);
}

double tenantsFeeder(const Moment& now) {
  double sum = 0;
  // Goes through the folders beside this one, so mainPower(), which calls this with its own point,
  // must stand in the same folder as the tenants.
  for (const auto& meter : now.point.parent->parent->children)
    if (meter->tags.endsWith(u"tenant")) sum += powerOfTenant(now, *meter);
  return sum;
}

double coolingFeeder(const Moment& now) {
  // The chillers' loads add up to three times the demand: 50 gives 300 kW, the same as 110, 100
  // and 90 from their own laws.
  return 3 * kilowattsPerPercent * coolingDemand(now);
}

double airFeeder(const Moment& now) {
  return 55 + 95 * now.busy();
}

double commonFeeder(const Moment& now) {
  // The seed is a fixed 0.8. The main meter calls the feeders' functions with its own point, so a
  // seed or noise taken from the point would make its sum differ from what the feeders show.
  return 95 - 12 * now.summer + 90 * now.busy(0.8) + 4 * now.drift(15, 0.8);
}

double mainPower(const Moment& now) {
  return tenantsFeeder(now) + coolingFeeder(now) + airFeeder(now) + commonFeeder(now);
}

double waterFlow(const Moment& now) {
  return 0.6 + 7 * now.busy() + 0.02 * coolingDemand(now);
}

// The rate is a template argument because a Law is a plain function pointer and can't carry data.
template <Law rate>
double counter(const Moment& now) {
  return now.building.counted(now.point, rate, now.time);
}

// By the bands of files/data/tariff.csv.
double costToday(const Moment& now) {
  const Node& meter = *now.building.find(now.point.parent->path + "/Energy");
  const auto readAt = [&](double hour) {
    // The meter's reading at that hour of today, or the present one if the hour is still to come.
    return now.building.number(meter, now.time - qint64(std::max(0.0, now.hour - hour) * anHour));
  };
  double cost = 0, from = 0;
  for (const auto& [to, price] : {std::pair(7, 0.09), {16, 0.16}, {20, 0.27}, {22, 0.16}, {24, 0.09}})
    cost += price * (readAt(to) - readAt(std::exchange(from, to)));
  return cost;
}

}  // namespace

Moment::Moment(const Building& building, const Node& point, qint64 time)
    : Rhythms(time), building(building), point(point), time(time) {}

double Moment::of(const QString& id) const {
  // The id must exist in the folder, as the result of find() is used unchecked.
  return building.effect(*building.find(point.parent->path + '/' + id), time);
}

double Moment::seed() const {
  return point.parent->seed;
}

double Moment::noise() const {
  // The point's own seed, not the folder's, lets the sensors of one room waver independently, over
  // 25 minutes and over 12 seconds.
  return 0.8 * drift(25, point.seed) + 0.3 * drift(0.2, point.seed);
}

Law lawNamed(const QString& name) {
  using Now = const Moment&;
  static const QHash<QString, Law> laws{
      {"outdoors", [](Now now) { return now.outdoors(); }},
      {"supplyAir", supplyAir},
      {"returnAir", returnAir},
      {"mixedAir", mixedAir},
      {"fanSpeed", fanSpeed},
      {"filterPressure", filterPressure},
      {"heatingValve", heatingValve},
      {"coolingValve", coolingValve},
      {"airMode", airMode},
      {"chillerRuns", chillerRuns},
      {"chillerLoad", chillerLoad},
      {"chillerPower", [](Now now) { return kilowattsPerPercent * now.of("Load"); }},
      {"leavingWater", leavingWater},
      {"enteringWater", enteringWater},
      {"basinWater", basinWater},
      {"roomAir", roomAir},
      {"humidity",
       [](Now now) { return 40 + 8 * now.summer + 6 * now.seed() + 3 * now.busy() + now.noise(); }},
      {"carbonDioxide", carbonDioxide},
      {"occupied", occupied},
      {"damper", [](Now now) { return percent(10 + 45 * now.seed() + (now.of("CO2") - 430) / 10); }},
      {"roomValve", roomValve},
      {"floorAir", floorAir},
      {"roomsTooWarm", roomsTooWarm},
      {"mainPower", mainPower},
      {"tenantsFeeder", tenantsFeeder},
      {"coolingFeeder", coolingFeeder},
      {"airFeeder", airFeeder},
      {"commonFeeder", commonFeeder},
      {"tenantPower", tenantPower},
      {"mainEnergy", counter<mainPower>},
      {"tenantEnergy", counter<tenantPower>},
      {"waterVolume", counter<waterFlow>},
      {"costToday", costToday}};
  // An unknown name gives a null pointer, so callers must check before they call it.
  return laws.value(name);
}

}  // namespace sarvik::host
