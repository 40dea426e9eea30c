# No boss arrives in an endless run, even when there are no lands left.
seed 7
set endlessmode 1
battle 0 0
run 120
expect cinematicphase == 0
expect cantwalk == 0
expect vorlpositionland > 14
expect faults = 0
