#pragma once

namespace sarvik {

// Makes one program of the rooms: installs all that a room needs of those above it. The viewer, the tools and
// the tests of whole dashboards call it before anything else; a second call does nothing.
void assembleProgram();

}  // namespace sarvik
