/*
 * Keeps the piece's bit in hiddenPieces clear while the component runs and set otherwise; Init
 * applies this at once, because an earlier Enabled() had no figure.
 */
#include "arena/avatar/FigurePiece.h"

void FigurePiece::Init(engine::Figure& f) {
    figure = &f;
    if (IsRunning())
        Enabled();
    else
        Disabled();
}
void FigurePiece::Enabled() {
    if (figure && figure->mesh) figure->hiddenPieces &= ~figure->mesh->data.PieceBit(piece);
}
void FigurePiece::Disabled() {
    if (IsAlive() && figure && figure->mesh) figure->hiddenPieces |= figure->mesh->data.PieceBit(piece);
}
