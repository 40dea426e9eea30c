#pragma once

#include "engine/engine.h"

namespace frontend {

// The panel that shows when each of the two saves was made, and switches between them.
class SaveStores : public Room {
public:
    void showgooglecloudoptions();
    void gopicksave(int ke);  // 0 this device, 1 the cloud
    void close() { mcgooglecloudsetting->hide(); }

private:
    void updatetextcloudsave();

    NEEDED_PART(mcgooglecloudsetting);
    NEEDED_PART(btnandroidsavelocal);
    NEEDED_PART(btnandroidsavecloud);
    NEEDED_PART(txtlocallastsave);
    NEEDED_PART(txtcloudlastsave);
};

}  // namespace frontend
