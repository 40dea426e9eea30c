#pragma once

#include "engine/engine.h"

namespace frontend {

// The panel that shows the vorls act by act and, after a warning, takes one back to its beginning.
class ResetSave : public Room {
public:
    FIELD(int, indexreset, 0);   // the act that is shown
    FIELD(int, vorlresetke, 0);  // the vorl that the warning is about

    void loadpreresetsavemader();
    void resetnextact();
    void showwarningsave(int ke);
    void yesdelete();
    void loadresetsavemader();
    void close();

private:
    NEEDED_PART(mcresetsavemader);
    NEEDED_PART(mcresetact);
    PARTS(mcresetsavepervorl);
    NEEDED_PART(mcwarningsave);
    NEEDED_PART(textbtnwarningreset);
};

}  // namespace frontend
