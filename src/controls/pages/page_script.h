#pragma once

namespace sarvik {

// Gives the page around the program its object `WebPage`, unless it has got it already.
void injectPageScript();

}  // namespace sarvik
