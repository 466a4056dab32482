/*
 * Gives each member with a fixed vocabulary the list of words that belong to it. Every function
 * hands a member name and the constants of one enumeration to knownWords and returns the result.
 * The default argument is the name used when the caller gives none, so a member that holds the
 * same words under another name passes its own name and shares the list.
 */
#pragma once

#include "core/known_words.h"
#include "px/px_enumerations.h"

// The fixed texts of station graphics, for the registrations of the members that hold them.
namespace sarvik {

inline KnownWords knownHAligns(Name member = "halign") {
  return knownWords(member, PxHAlign::HALIGN_LEFT, PxHAlign::HALIGN_CENTER, PxHAlign::HALIGN_RIGHT,
                    PxHAlign::HALIGN_FILL);
}

inline KnownWords knownVAligns(Name member = "valign") {
  return knownWords(member, PxVAlign::VALIGN_TOP, PxVAlign::VALIGN_CENTER, PxVAlign::VALIGN_BOTTOM,
                    PxVAlign::VALIGN_FILL);
}

inline KnownWords knownScaleModes(Name member = "scaleMode") {
  return knownWords(member, PxScaleMode::NONE, PxScaleMode::FIT, PxScaleMode::FIT_RATIO,
                    PxScaleMode::FIT_WIDTH, PxScaleMode::FIT_HEIGHT);
}

inline KnownWords knownOrientations(Name member = "orientation") {
  return knownWords(member, PxOrientation::ORIENTATION_HORIZONTAL, PxOrientation::ORIENTATION_VERTICAL);
}

inline KnownWords knownTileModes(Name member = "tile") {
  return knownWords(member, PxTileMode::TILE_FALSE, PxTileMode::TILE_TRUE, PxTileMode::TILE_X,
                    PxTileMode::TILE_Y);
}

}  // namespace sarvik
