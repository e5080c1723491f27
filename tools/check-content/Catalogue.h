#pragma once

/// What holds between the records of the catalogue: none lacks what the program needs, ids and tags are unique, the
/// database lists all weapons, looks and boxes, lists of skins begin with the one that everybody has, the weapon paths
/// have no gap, upgrades get dearer, the wheel is whole, what is on sale has a price. Reports faults of the content.
void CheckCatalogue();
