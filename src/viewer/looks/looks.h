#pragma once

namespace sarvik {

// Gives the whole program its looks: design, busy indicators and chart styles.
void installLooks();

}  // namespace sarvik
