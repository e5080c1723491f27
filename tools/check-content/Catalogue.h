#pragma once

/// What holds between the records of the catalogue: ids and tags are unique, the database lists all weapons, looks and
/// boxes, lists of skins begin with the one that everybody has, the weapon paths have no gap, upgrades get dearer.
/// Reports faults of the content.
void CheckCatalogue();
