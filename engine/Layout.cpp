#include "engine/Layout.h"

namespace engine {

void Layout::Changed(Object&) {}
void Layout::UpdateAll() {}
void Layout::Update(Object&) {}

}  // namespace engine
