# The third city's checkpoint is on land 24; the two lands after it are built at once.
seed 7
set citycheckpointselected 1
battle 2 0
run 0.1
expect vorlpositionland == 27
expect roadno == 26
expect faults = 0
