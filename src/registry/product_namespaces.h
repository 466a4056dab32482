#pragma once

namespace sarvik {

// Enters the namespaces of the product's documents behind the standard one, in their fixed order: a class
// that two of them name is written under the later one. Called once at start-up, before the first document.
void registerProductNamespaces();

}  // namespace sarvik
