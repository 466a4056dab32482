#pragma once

namespace sarvik {

// Does, while the user logs in, what the first dashboard would otherwise have to wait for: memory, the list
// of fonts, the locale's patterns and the script engine. It returns at once; call it after assembleProgram().
void prepareForDashboards();

}  // namespace sarvik
