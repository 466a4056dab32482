/*
 * Holds the fixed texts that listenersFor compares with an entry's name to tell taps, swipes,
 * zooms and rotations from plain event types.
 */
#pragma once

#include <QStringView>

// The names under which documents know gestures.
namespace sarvik::BehaviorEvents {

constexpr QStringView TWO_FINGERS_TAP = u"two fingers tap";
constexpr QStringView SWIPE_LEFT = u"swipe left", SWIPE_RIGHT = u"swipe right", SWIPE_UP = u"swipe up",
                      SWIPE_DOWN = u"swipe down";
constexpr QStringView ZOOM_IN = u"zoom in", ZOOM_OUT = u"zoom out";
constexpr QStringView ROTATE_CW = u"rotate cw", ROTATE_CCW = u"rotate ccw";

}  // namespace sarvik::BehaviorEvents
