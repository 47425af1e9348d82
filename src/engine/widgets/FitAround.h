// Makes the widget of its node as large as what lies in it, with a margin: badges, chips and bubbles that follow their text.
#pragma once
#include "engine/widgets/Widget.h"

namespace engine {

class FitAround : public Behaviour {
public:
    Ref<Widget> content;
    Size margin{16, 0};  // on each side
    Size least{0, 0};
    bool keepsWidth = false, keepsHeight = false;

    bool Update();  // now; true when the size has changed
    void Enabled() override;
    void Disabled() override;
    FIELDS_AFTER(Behaviour, content, margin, least, keepsWidth, keepsHeight);
};

}  // namespace engine
