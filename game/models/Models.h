// Puts the models where the rest of the client finds them: in the order in which they start (CXModelManager.h), and as
// what the board, the table's messages and the gateway ask for.
//
//     installModels();         // once, before launch
//
// Who builds another model gives it a place here.
#pragma once

namespace game {

void installModels();

}  // namespace game
